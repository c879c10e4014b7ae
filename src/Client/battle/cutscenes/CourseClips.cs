using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A clip that works only in a <see cref="GameCutscene"/>.</summary>
public abstract class GameClip : CutsceneClip
{
    protected GameCutscene Story => (GameCutscene)Cutscene;
    protected static UCutSceneManager Manager => UCutSceneManager.Instance;

    /// <summary>Removes what the clip has made, in whichever way it ends.</summary>
    protected virtual void Clear() { }

    public override void OnExit() => Clear();

    public override void OnReverse() => Clear();

    public override void OnDestroyed() => Clear();
}

/// <summary>Shows the skip button while it lasts; the button leads to its end.</summary>
public sealed class SkipCutscene : GameClip
{
    SceneObject? skipObject;

    public override void OnEnter() => skipObject ??= GameCutscene.AddWidget(Story.Page, "SkipCutscene");

    public override void OnUpdate(float time)
    {
        // The last update comes when the skip leaves this clip.
        if (!Manager.OnSkipCutsceneEvent || time >= Length)
            return;
        Story.isSkip = true;
        Story.skipTime = Start + Length;
        Story.StopVoice();
    }

    protected override void Clear()
    {
        World.Destroy(skipObject);
        skipObject = null;
    }
}

/// <summary>Waits for <see cref="UCutSceneManager.Resume"/>.</summary>
public sealed class PauseCutscene : GameClip
{
    public override void OnEnter() => Cutscene.Pause();
}

/// <summary>Ends the cut-scene, except in the gallery.</summary>
public class LeaveCutscene : GameClip
{
    /// <summary>A cut-scene that plays on from here doesn't end here again.</summary>
    public bool isEnter { get; set; }

    public override void OnEnter()
    {
        if (isEnter || Cutscene is not { IsPlaying: true, IsPaused: false } || Manager.IsGalleryCutscene)
            return;
        isEnter = true;
        Story.StopVoice();
        Story.LeaveCutScene();
    }
}

/// <summary>Ends the cut-scene in the gallery.</summary>
public sealed class LeaveGalleryCutscene : GameClip
{
    public override void OnEnter()
    {
        if (Cutscene is not { IsPlaying: true, IsPaused: false } || !Manager.IsGalleryCutscene)
            return;
        Story.StopVoice();
        Story.LeaveCutScene();
    }
}

public sealed class UnLoadCutscene : GameClip
{
    public override void OnEnter() => Manager.UnLoadCutScene();
}

/// <summary>Asks a new player for a name. A pause follows it, which the login ends.</summary>
public sealed class NameEntryClip : GameClip
{
    public override void OnEnter() => World.Find<ULoginCtrl>()?.VisibleLoginSet(true);
}
