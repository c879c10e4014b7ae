/*
 * Lets an action reach things other than its owner's body: objects of the map found by name, dice
 * and result box actors, and the zone's script. UNotify_MapObjectControl alone keeps state between
 * calls: Notify finds the object and gives its first state, then NotifyTick, or NotifyEnd at the
 * latest, gives the second. The rest act once in Notify, and those for dice and the box do nothing
 * for an owner of another type.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Moves a thing of the scene, or switches it on and off, whoever plays the action.</summary>
public sealed class UNotify_MapObjectControl : UAnimNotify<NotifyMapObjectControl>
{
    /// <summary>
    /// Found in Notify and used until NotifyEnd. The object may be destroyed in between, hence the
    /// Alive test at each later use.
    /// </summary>
    SceneObject? target;

    /// <summary>The second state has been given.</summary>
    bool isSwitched;

    public override void Notify(AAnimActor owner)
    {
        if (Data.mapObjectName == "")
            return;
        target = World.Find(Data.mapObjectName);
        isSwitched = false;
        if (Data.isControlAnimation)
            ControlAnimation();
        if (Data.isControlObjectOnOff)
            target?.SetActive(Data.startEnableType == ControlObjectEnableType.Enable);
    }

    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        // Counted on the same scale as StartFrame, not from the opening of the window: with a
        // start at 10 and a value of 15, the switch comes 5 frames in.
        if (currentFrame >= Data.checkEnableFrame)
            Switch();
    }

    public override void NotifyEnd(AAnimActor owner)
    {
        // Catches up when the window closes before checkEnableFrame was reached. It runs ahead of
        // the disabling below, which so has the last word.
        Switch();
        if (Data.isObjectDisableNotifyEnd)
            target.Alive()?.SetActive(false);
    }

    void Switch()
    {
        // Reached on every tick past the frame, but acts once per window; later calls would undo
        // changes made by others since.
        if (isSwitched || !Data.isControlObjectOnOff)
            return;
        isSwitched = true;
        target.Alive()?.SetActive(Data.updateEnableType == ControlObjectEnableType.Enable);
    }

    void ControlAnimation()
    {
        if (target?.Get<ClipPlayer>() is not { } player)
            return;
        // The named clip comes first, then the player's default, then its first one; the name is
        // null when the player has no clips.
        var name = Data.animationName != "" ? Data.animationName : (player.DefaultClip ?? player.Clips.FirstOrDefault())?.Name;
        if (name == null || !player.Play(name) || player[name] is not { } clip)
            return;
        clip.Speed = Data.animationSpeed;
        // The same number is read in two ways: normalised, 0.5 is the middle of the clip;
        // otherwise it is a point on the clip's own time.
        if (Data.isSetFrameNormalized)
            clip.NormalizedTime = Data.animationSetFrame;
        else
            clip.Time = Data.animationSetFrame;
    }
}

/// <summary>An effect on a thing of the scene; it ends by itself.</summary>
public sealed class UNotify_MapObjectEffect : UAnimNotify<NotifyMapObjectEffect>
{
    public override void Notify(AAnimActor owner)
    {
        if (Data.mapObjectName == "" || World.Find(Data.mapObjectName) is not { } place)
            return;
        if (Asset<SceneObject>(Data.effectPrefabName) is { } effect)
            UGameStatices.ZeroTransform(World.Copy(effect, place).Transform);
    }
}

public sealed class UNotify_DiceSound : UAnimNotify<NotifyDiceSound>
{
    public override void Notify(AAnimActor owner) => (owner as ADiceActor)?.Event_DiceSound();
}

public sealed class UNotify_DiceResultCinema : UAnimNotify<NotifyDiceResultCinema>
{
    public override void Notify(AAnimActor owner) => (owner as ADiceActor)?.Event_DiceResultCinema();
}

public sealed class UNotify_DiceUI : UAnimNotify<NotifyDiceUI>
{
    public override void Notify(AAnimActor owner) => (owner as ADiceActor)?.Event_DiceUI();
}

public sealed class UNotify_ResultBoxOpen : UAnimNotify<NotifyResultBoxOpen>
{
    public override void Notify(AAnimActor owner) => (owner as AResultBoxActor)?.OnNotifyBoxOpen();
}

/// <summary>Raises an event of the zone's script.</summary>
public sealed class UNotify_Call : UAnimNotify<NotifyCall>
{
    public override void Notify(AAnimActor owner) => ASpawnKismet.instance?.OnEventResponse(Data.kismetEventUniqueKey);
}
