using System.Numerics;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Turns the team that has entered the stage into heroes in the zone.</summary>
public partial class UGameplayInfo_Adventrue
{
    /// <summary>By team slot; they are added to the names of the heroes' objects.</summary>
    static readonly string[] heroNames =
    [
        "(Local_Leader)",
        "(Local_Secondary1)",
        "(Local_Secondary2)",
        "(Local_Secondary3)",
        "(Local_Secondary4)",
        "(Local_Tag_for_Leader)",
    ];

    // Views of the party, which are asked for in every frame.
    ARemotePawn?[] gameplayingRemotes = new ARemotePawn?[(int)ETeamSlotType.TeamSlot_TagForLeader];
    ARemotePawn[] secondaries = [];

    /// <summary>By team slot.</summary>
    public ARemotePawn?[] AllRemotePawns { get; } = new ARemotePawn?[(int)ETeamSlotType.TeamSlot_Max];
    public ARemoteLeaderPawn? LeaderRemotePawn => AllRemotePawns[(int)ETeamSlotType.TeamSlot_Leader] as ARemoteLeaderPawn;

    static bool IsSlot(ETeamSlotType slot) => slot is >= 0 and < ETeamSlotType.TeamSlot_Max;

    public override ARemotePawn? GetLocalRemotePawn(ETeamSlotType inTeamSlot) =>
        IsSlot(inTeamSlot) ? AllRemotePawns[(int)inTeamSlot] : null;

    public override ARemoteLeaderPawn? GetLocalLeaderRemote() => LeaderRemotePawn;

    public override ARemotePawn?[] GetLocalRemotes() => AllRemotePawns;

    public override ARemotePawn?[] GetLocalGameplayingRemotes() => gameplayingRemotes;

    public override ARemotePawn? GetRemotePawn(ARemotePawn inBelongToRemote, ETeamSlotType inTeamSlot) =>
        GetLocalRemotePawn(inTeamSlot);

    public override ARemotePawn?[] GetRemotes(ARemotePawn inBelongToRemote) => AllRemotePawns;

    public override ARemotePawn[] GetRemoteSecondarys(ARemotePawn inBelongToRemote) => secondaries;

    public override void StaticVar_AddRemotePawn(ARemotePawn inRemote)
    {
        if (!IsSlot(inRemote.TeamSlotType))
            return;
        AllRemotePawns[(int)inRemote.TeamSlotType] = inRemote;
        RefreshPartyViews();
    }

    /// <summary>Forgets the heroes; their objects stay.</summary>
    protected void ClearParty()
    {
        Array.Clear(AllRemotePawns);
        RefreshPartyViews();
    }

    protected void RemoveFromParty(ETeamSlotType slot)
    {
        AllRemotePawns[(int)slot] = null;
        RefreshPartyViews();
    }

    void RefreshPartyViews()
    {
        gameplayingRemotes = AllRemotePawns[..(int)ETeamSlotType.TeamSlot_TagForLeader];
        secondaries = [.. gameplayingRemotes.Skip(1).OfType<ARemotePawn>()];
    }

    /// <summary>The leader at this place, the partners behind, the tag hero on the leader. Without a leader there is no party.</summary>
    protected void PlaceParty(Vector3 position, Quaternion rotation)
    {
        if (
            UInGamePlayerData.instance?.enterInGameplayPartySet is not { } team
            || Create(ETeamSlotType.TeamSlot_Leader, position) is not ARemoteLeaderPawn leader
        )
            return;
        CalculateFollowPosition(leader);
        // Where they will wait, or one would turn round and run there while the curtain rises.
        for (var slot = ETeamSlotType.TeamSlot_Secondary_1; slot < ETeamSlotType.TeamSlot_TagForLeader; slot++)
            Create(slot, Formation.WalkingPlace(leader, slot));
        Create(ETeamSlotType.TeamSlot_TagForLeader, leader.ActorPosition);
        StartParty();

        ARemotePawn? Create(ETeamSlotType slot, Vector3 place) =>
            PostAwake_Adventrue_CreateRemotePawn(
                place,
                rotation,
                team[slot],
                ESpawnActorType.Spawn_LocalRemote,
                slot,
                heroNames[(int)slot]
            );
    }

    /// <summary>All are wired before the first reads its tables: a hero's values depend on the others.</summary>
    protected void StartParty()
    {
        foreach (var hero in AllRemotePawns)
            hero?.Object.Send(nameof(AActor.PreStart));
        LeaderRemotePawn?.GameplayingRemoteCount = 1 + secondaries.Length;
        foreach (var hero in AllRemotePawns)
            hero?.Object.Send(nameof(AActor.PreStart_InitializeCSV));
    }

    /// <summary>The account's hero of this number, or in the slot of a friend that friend's; nothing for an empty slot.</summary>
    public virtual ARemotePawn? PostAwake_Adventrue_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        long inUnitNo,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inObjectName
    )
    {
        var account = Player.netPlayerData;
        var isLent = MayLendTo(inTeamSlot) && Player.joinFriendUnitData.IsFollowFriendSlot(account.currStageTeamType, inTeamSlot);
        var (unit, visualID) = isLent ? FriendsHero() : OwnHero(account.FindUnitData(inUnitNo));
        return unit == null
            ? null
            : CreateRemotePawn(unit, visualID, inPosition, inRotation, inSpawnType, inTeamSlot, inObjectName);
    }

    /// <summary>Whether a friend's hero may take this slot.</summary>
    protected virtual bool MayLendTo(ETeamSlotType slot) => true;

    static (UNetworkUnitData? Unit, int VisualID) OwnHero(UNetworkUnitData? unit) =>
        (unit, UGameStatices.GetUnitVisualTableIDWithNonUltimateOption(unit, Player.netPlayerData));

    static (UNetworkUnitData? Unit, int VisualID) FriendsHero()
    {
        var joined = Player.joinFriendUnitData;
        if (Player.friendDataManage.FindFriendUserNo(joined.friendUserNo) is { } friend)
        {
            var lent = friend.FindUnitData(joined.friendUnitNo);
            return (lent, UGameStatices.GetUnitVisualTableID(lent, friend));
        }
        UFriendDataManage.NoteExperienceFriendsHelp();
        var unit = Player.friendDataManage.GetExperienceFriendData()?.FindUnitData(joined.friendUnitNo);
        return (unit, unit?.unitTableID ?? 0);
    }
}
