using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Story;

/// <summary>A realm's intro, laid over the map or the gallery. It removes itself at its end.</summary>
public class ThemaIntroCtrl : UIBaseCtrl
{
    public SceneObject object_Root;
    public UIThemaIntroManage themaIntroManage;

    bool hasEnded;

    public int themaGroupID { get; private set; }
    public bool isLinkFromGallery { get; set; }

    public override void OnStarted() => StartTask(Run());

    protected virtual IEnumerator Run()
    {
        themaGroupID = Player.playerSceneData.stageThemaButtonID;
        themaIntroManage.Init(this);
        // Its opener learns of it within these frames.
        yield return null;
        yield return null;
        UnloadResources();
        // The intro covers the screen from here on, and the opener's blocker would lie above its skip button.
        UISystemDialog.SetNoTouch(false);
        themaIntroManage.SetThemaSequence(themaGroupID);
    }

    public virtual void EndThemeIntro()
    {
        if (hasEnded)
            return;
        hasEnded = true;
        if (!isLinkFromGallery && World.Find<WorldMap.NormalStageCtrl>() is { } map)
        {
            map.EndThemeIntro();
            map.TutorialCheck();
            RunningSceneInPlayerResourceUpdate();
        }
        UISystemDialog.SetNoTouch(false);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        World.Destroy(object_Root);
    }
}

/// <summary>Realm intros in a circle, for a long download.</summary>
public sealed class ThemaCDNPathCtrl : ThemaIntroCtrl
{
    protected override IEnumerator Run()
    {
        // Nobody has to have loaded them: the scene plays by itself.
        Tables.LoadLauncherCSV();
        themaIntroManage.Init(this);
        UnloadResources();
        yield break;
    }

    public override void EndThemeIntro() { }
}

/// <summary>What the events of an intro's clips call.</summary>
public sealed class UIThemaIntroAnimEvent : Component
{
    public SceneObject shakeObject;
    public Sprite sprite_FadeImg;
    public float float_ShakeAmount = 50,
        float_ShakeTime = 1.5f,
        float_ShakeAmount2 = 100,
        float_ShakeTime2 = 1,
        float_FadeTime = 0.5f;

    Vector3 restingPlace;

    public override void OnCreated() => restingPlace = shakeObject.Transform.LocalPosition;

    public void ShakeScreen() => RestartTask(nameof(Shake), float_ShakeAmount, float_ShakeTime);

    public void ShakeScreen_2() => RestartTask(nameof(Shake), float_ShakeAmount2, float_ShakeTime2);

    public void FadeIn() => TweenAlpha.Begin(sprite_FadeImg.Object, float_FadeTime, 0);

    public void FadeOut() => TweenAlpha.Begin(sprite_FadeImg.Object, float_FadeTime, 1);

    IEnumerator Shake(float amount, float seconds)
    {
        for (var left = seconds; left > 0; left -= (float)Clock.Delta)
        {
            var reach = amount * left / seconds;
            shakeObject.Transform.LocalPosition =
                restingPlace + new Vector3(Rng.Float(-reach, reach), Rng.Float(-reach, reach), 0);
            yield return null;
        }
        shakeObject.Transform.LocalPosition = restingPlace;
    }
}
