/*
 * Dresses and animates a hero outside of battles, using two table IDs: the unit's picks the clips,
 * the visual's picks the shadow's size and the lasting effect. StaticVar stores both, PreStart
 * builds the parts, and each frame ApplyDefaultAnimation keeps the hero standing or running.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A hero who is shown outside of battles.</summary>
public sealed class ALobbyPawn : AAnimActor
{
    SceneObject? myBottomShadow,
        myBaseEffect;

    public int UnitTableID { get; private set; }

    /// <summary>Differs from the unit in a costume.</summary>
    public int UnitVisualTableID { get; private set; }
    public int TeamSlotType { get; private set; } = (int)ETeamSlotType.TeamSlot_INVALID;

    /// <summary>Runs on the spot instead of standing.</summary>
    public bool IsRunAnimLoop { get; set; }
    public ULobbyMaterialColor MyMatColor { get; private set; } = null!;

    public override (AnimSetType Type, int ID)? UnitSet => (AnimSetType.Lobby, UnitTableID);

    /// <summary>Sets the unit; must be called before it starts.</summary>
    public void StaticVar(int inUnitTableID, int inUnitVisualTableID, int inTeamSlot)
    {
        // The base PreStart reads UnitTableID through UnitSet to load the lobby clips, so a later
        // change would not swap them.
        UnitTableID = inUnitTableID;
        UnitVisualTableID = inUnitVisualTableID;
        TeamSlotType = inTeamSlot;
    }

    public override void PreStart()
    {
        base.PreStart();
        // Made before the first early return, so MyMatColor is there even for a visual without a
        // row.
        MyMatColor = Object.GetOrAdd<ULobbyMaterialColor>();
        if (Tables.GetUnitVisualTable(UnitVisualTableID) is not { } visual)
            return;
        if (!myBottomShadow.Lives())
        {
            // Leaves the whole method, so the base effect is not made either.
            if (UGameStatices.FindComponentWithTag<LobbyMenuData>(UGameStatices.CONST_TAG_LobbyMenuData) is not { } shared)
                return;
            var feet = UGameStatices.FindChildrenGameObject(Object, UGameStatices.CONST_CHA_BottomBone) ?? Transform;
            myBottomShadow = UGameStatices.CreateFixShadow(
                feet.Object,
                shared.preCharacterShadow,
                0.01f,
                new Vector3(2 * visual.attach_scale)
            );
        }
        myBaseEffect = SpawnBaseEffect(visual);
    }

    protected override void ApplyDefaultAnimation()
    {
        // Any other action plays on undisturbed.
        if (StateType is not (EStateType.State_Idle or EStateType.State_Move))
            return;
        if (IsRunAnimLoop)
            MyAnimComp?.PlayMoveAction();
        else
            MyAnimComp?.PlayDefaultAction(false);
    }

    public void DisableShadow() => myBottomShadow.Alive()?.SetActive(false);

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        // The base call destroys only the effects in its own lists, and this one is in neither.
        World.Destroy(myBaseEffect);
    }
}
