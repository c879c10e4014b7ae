using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A ring over a monster that runs down while its weak moment lasts.</summary>
public sealed class UISkillSpotTimer : Component
{
    /// <summary>All that is seen of the timer lies below it: this is what follows the monster.</summary>
    public ProgressBar timerSlider;
    public ProgressBar? timerSlider_2;

    /// <summary>Goes round once.</summary>
    public SceneObject timerBar;

    List<Widget> spriteList = [];

    public APawn? target { get; private set; }
    public bool IsBoss { get; set; } = true;

    public override void OnCreated() => spriteList = Object.AllBelow<Widget>(inactive: true);

    public void SetSpotTimerSlider(APawn inTarget, float inTime, bool inBoss)
    {
        target = inTarget;
        IsBoss = inBoss;
        Show(1);
        RestartTask(nameof(Cor_UpdateSkillSpotTimer), inTime);
    }

    IEnumerator Cor_UpdateSkillSpotTimer(float spotTime)
    {
        for (var left = spotTime; left > 0 && target.Lives() && UGameplayInfo.instance is { } battle; )
        {
            // After the end there is nothing to break; whoever is helped up sees it again.
            var isSeen = !battle.isTagChainSkill && UInGamePlayerData.instance is not { IsGameplayOver: true };
            foreach (var sprite in spriteList)
                sprite.Enabled = isSeen;
            left -= battle.ActorDeltaTime;
            Show(left / spotTime);
            yield return null;
        }
        yield return null;
        DisableSkillSpotTimer();
    }

    /// <summary>After the camera has moved, or the ring would trail behind its monster.</summary>
    public override void OnLate()
    {
        if (!target.Lives())
            return;
        timerSlider.Transform.PlaceOver(target.BodyCenter);
        KeepWhole(timerSlider.Transform);
    }

    /// <summary>
    /// At the edge of the screen it stands beside the monster's middle, until that is out of sight, too. It stays below the boss's
    /// health when the boss leaps.
    /// </summary>
    static void KeepWhole(Transform ring)
    {
        const float half = 100,
            bossBar = 100;
        var place = ring.LocalPosition;
        var cut = Math.Clamp(MathF.Abs(place.X) + half - Graphics.Width / 2f, 0, half);
        ring.LocalPosition = place with
        {
            X = place.X - MathF.CopySign(cut, place.X),
            Y = Math.Min(place.Y, Graphics.Height / 2f - bossBar - half),
        };
    }

    void Show(float share)
    {
        timerSlider.Value = share;
        if (IsBoss)
            timerSlider_2?.Value = share;
        timerBar.Transform.LocalRotation = Angles.Turn(0, 0, 360 * timerSlider.Value);
    }

    public void DisableSkillSpotTimer()
    {
        StopTask(nameof(Cor_UpdateSkillSpotTimer));
        Object.SetActive(false);
    }
}

/// <summary>The burst where an elite was broken. It plays once and is gone.</summary>
public sealed class UIBreakSpotTimer : Component
{
    public ClipPlayer aniBreak;

    public void SetBreakSpotTimer(APawn pawn)
    {
        Object.SetActive(true);
        StartTask(Play(pawn.ActorCenterPosition));
    }

    IEnumerator Play(System.Numerics.Vector3 position)
    {
        aniBreak.Play();
        while (aniBreak.IsPlaying())
        {
            Transform.PlaceOver(position, up: UIWeakBreakDirecter.WordHeight);
            yield return null;
        }
        Object.SetActive(false);
    }

    public override void OnDisabled() => World.Destroy(Object);
}
