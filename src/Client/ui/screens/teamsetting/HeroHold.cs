using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>Shows a hero that can be picked up: a cell of the list, or a place of a team.</summary>
public interface IHeroPlace
{
    long UnitNo { get; }

    /// <summary>A place of the team; invalid for the list.</summary>
    ETeamSlotType Slot { get; }

    IHeroDrag? Screen { get; }
}

/// <summary>A screen on which heroes are moved about.</summary>
public interface IHeroDrag
{
    void DragStartUnit(long unitNo, ETeamSlotType slot);

    /// <param name="at">In the world of the widgets.</param>
    void DraggingUnit(Vector3 at);

    /// <param name="target">Nothing when the hero was dropped beside all places.</param>
    void DragEndUnit(UIUnitSlotButton? target);

    /// <summary>The drag has ended before the player let go: the team stays as it is.</summary>
    void CancelDrag();
}

/// <summary>
/// Holding a hero for a moment picks it up for dragging. A quick pull does so at once, unless it scrolls the list that the hero lies in;
/// then the hero comes along when the pointer leaves the list sideways, or reaches a place of the team.
/// </summary>
public sealed class HeroHold : Component, IPress, IDrag
{
    const float HoldTime = 0.3f;

    /// <summary>A held card grows to this size, so that the player sees it coming loose.</summary>
    const float LiftedScale = 1.12f;

    /// <summary>Whoever lets go at a higher speed throws the list on, in units a second.</summary>
    const float Throw = 1000;

    /// <summary>The least slope of a pull that may only scroll a list, with what a hand strays.</summary>
    const float Straight = 3;

    /// <summary>The one whose hero is being carried.</summary>
    static HeroHold? carrying;

    PointerTouch? touch;
    TaskHandle? holding;

    /// <summary>Who was pressed; by the time the pull ends, the cell of a list may show another hero.</summary>
    long unitNo;
    bool scrolls;

    /// <summary>Of the pointer, in the last moments.</summary>
    float speed;

    bool IsCarrying => carrying == this;

    /// <summary>Puts a carried hero back where it came from. False when there is none.</summary>
    public static bool PutBack()
    {
        if (carrying is not { } hold)
            return false;
        hold.GiveUp();
        return true;
    }

    public void OnPress(bool pressed)
    {
        LetGo();
        if (!pressed)
            PickUpOutside();
        scrolls = false;
        if (pressed && Player.currentNetworkType != EUnitNetworkType.Friend)
        {
            touch = UICamera.CurrentTouch;
            unitNo = Get<IHeroPlace>()?.UnitNo ?? 0;
            holding = StartTask(PickUp());
        }
        else if (IsCarrying && Input.HasLostFocus)
            GiveUp();
        else if (IsCarrying)
            Drop();
    }

    public void OnDrag(Vector2 delta)
    {
        if (IsCarrying)
            return;
        if (holding != null && !ScrollsList(touch!.Position - touch.Start))
        {
            // Less may still become a click.
            if (Vector2.Distance(touch.Position, touch.Start) > TouchLimits.Click)
                PickUpNow();
            return;
        }
        if (holding != null)
        {
            scrolls = true;
            speed = 0;
        }
        LetGo();
    }

    /// <summary>Otherwise nothing but the hero can be meant: it is pulled across the list, or the list shows all it has.</summary>
    /// <param name="slope">How many times as far as across the list it has to lead along it.</param>
    bool ScrollsList(Vector2 way, float slope = 1) =>
        Above<ScrollView>() is { HasMore: true } list
        && list.Movement switch
        {
            ScrollMovement.Horizontal => MathF.Abs(way.X) >= slope * MathF.Abs(way.Y),
            ScrollMovement.Vertical => MathF.Abs(way.Y) >= slope * MathF.Abs(way.X),
            _ => true,
        };

    /// <summary>
    /// A pull that has scrolled the list was meant for the hero if it leads out of the list across it, or to a place of the team. Whoever
    /// scrolls may get there, too, but only nearly straight, and flying past.
    /// </summary>
    void PickUpOutside()
    {
        if (!scrolls)
            return;
        var time = (float)Clock.RealDelta;
        speed = float.Lerp(speed, touch!.Delta.Length() / time, 1 - MathF.Exp(-20 * time));
        var way = touch.Position - touch.Start;
        var under = UICamera.At(touch.Position);
        var isMeant =
            under?.Get<UIUnitSlotButton>() != null
                ? under != Object && (speed < Throw || !ScrollsList(way, Straight))
                : !ScrollsList(way) && under?.Above<ScrollView>() != Above<ScrollView>();
        if (isMeant)
            PickUpNow();
    }

    UIUnitSlotButton? Target => UICamera.At(touch!.Position)?.Get<UIUnitSlotButton>();

    void LetGo()
    {
        holding?.Stop();
        holding = null;
        if (Get<TweenScale>() is { } lift)
            lift.Enabled = false;
        Transform.LocalScale = Vector3.One;
    }

    IEnumerator PickUp()
    {
        if (Get<IHeroPlace>() is not { UnitNo: not 0, Screen: not null })
            yield break;
        TweenScale.Begin(Object, HoldTime, new Vector3(LiftedScale));
        yield return Wait.Seconds(HoldTime);
        PickUpNow();
    }

    void PickUpNow()
    {
        LetGo();
        scrolls = false;
        if (unitNo == 0 || Get<IHeroPlace>() is not { Screen: { } screen } place)
            return;
        carrying = this;
        touch!.CancelClick();
        // The list must not be pulled along.
        if (Above<ScrollView>() is { } list)
        {
            list.OnPress(false);
            list.TakeBackPull();
        }
        screen.DragStartUnit(unitNo, place.Slot);
        Play("sound/fx/hero_picked");
    }

    public override void OnLate()
    {
        PickUpOutside();
        if (IsCarrying && touch?.Camera?.Camera is { } camera)
            Get<IHeroPlace>()?.Screen?.DraggingUnit(camera.ScreenToWorld(new Vector3(touch.Position, 0)) with { Z = 0 });
    }

    void Drop()
    {
        carrying = null;
        if (Get<IHeroPlace>()?.Screen is not { } screen)
            return;
        var target = Target;
        if (target != null && IsOnlyMaterial(unitNo))
        {
            UISystemDialog.ShowSlideMessage(TextKey.Unit_Not_Team);
            target = null;
        }
        if (target?.teamSlotIndex is { } team)
            Player.goAndStoptargetRegTeamNumber = team;
        screen.DragEndUnit(target);
        if (target == null || target.Object == Object)
            Play("sound/fx/hero_put_down");
    }

    static void Play(string path) => UGameStatices.Play2DSound(Resources.Load<AudioClip>(path));

    static bool IsOnlyMaterial(long unitNo) =>
        Tables.GetUnitTable(Player.netPlayerData.FindUnitToTableID(unitNo)) is { ExclusiveType: not EXCLUSIVE_TYPE.None };

    /// <summary>Ends a hold or a drag without a drop.</summary>
    public void Cancel()
    {
        LetGo();
        scrolls = false;
        if (IsCarrying)
            carrying = null;
    }

    /// <summary>Ends the hold when the cell is reused or the screen is left.</summary>
    public override void OnDisabled() => GiveUp();

    void GiveUp()
    {
        var wasCarrying = IsCarrying;
        Cancel();
        if (wasCarrying)
            Get<IHeroPlace>()?.Screen?.CancelDrag();
    }
}
