/*
 * Gathers the bonuses a team takes into battle into lists that the class keeps: stage abilities,
 * and passive skill ids for local and for match PVP. Collecting for a stage or through Collect
 * empties the list first, so a repeated call replaces the earlier result.
 * CollectPVPTeamPassiveAbility only appends, to whatever list its caller hands in.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>What a team brings into a battle beyond its heroes.</summary>
public sealed partial class UPlayerSceneData
{
    public void ResetIngameStartUnitLevel() => Array.Clear(ingameStartUnitLevel);

    public void ResetInGamePVPPassiveBuffList()
    {
        inGamePVPLocalPassiveBuffTableIDs.Clear();
        inGamePVPMatchPassiveBuffTableIDs.Clear();
    }

    public void ResetInGameStageAbilityList() => inGameStageAbilitys.Clear();

    /// <summary>Abilities of the stage whose condition the team meets: none, or enough heroes of one realm.</summary>
    public void CollectStageAbilityData(int stage, UNetworkTeamData team)
    {
        var units = team.AllUnitTableIDs(Player.netPlayerData);
        // A hero without a table row gives a null realm, which matches no condition. With
        // condition_type 3 and condition_value 2, two heroes of unit_group 3 are enough.
        var realms = units.Select(id => Tables.GetUnitTable(id)?.unit_group).ToList();
        inGameStageAbilitys.Clear();
        inGameStageAbilitys.AddRange(
            Tables
                .GetStageAbilityList(stage)
                .Where(row =>
                    row.condition_type switch
                    {
                        0 => true,
                        >= 1 and <= 5 => realms.Count(realm => realm == row.condition_type) >= row.condition_value,
                        _ => false,
                    }
                )
        );
    }

    public void CollectPVPLocalTeamPassiveAbility(UNetworkTeamData? team, UNetworkUserData? user) =>
        Collect(inGamePVPLocalPassiveBuffTableIDs, team, user);

    public void CollectPVPMatchTeamPassiveAbility(UNetworkTeamData? team, UNetworkUserData? user) =>
        Collect(inGamePVPMatchPassiveBuffTableIDs, team, user);

    static void Collect(List<int> passives, UNetworkTeamData? team, UNetworkUserData? user)
    {
        // Emptied before the null check, so that a missing team or user leaves no passives of an
        // earlier battle.
        passives.Clear();
        if (team != null && user != null)
            CollectPVPTeamPassiveAbility(passives, team.AllUnitTableIDs(user));
    }

    /// <summary>Adds a passive skill for two or more heroes of one battle style, and one for two or more of one realm.</summary>
    public static void CollectPVPTeamPassiveAbility(List<int> passives, int[] unitTableIDs)
    {
        var units = unitTableIDs.Select(Tables.GetUnitTable).OfType<UTable_Unit>().ToList();
        Add(DEFINE_VALUE.PVP_BattleTypeBuff_1, ULocalPlayer.GetPVPBattleTypeBuffCount(units));
        Add(DEFINE_VALUE.PVP_RealmTypeBuff_1, ULocalPlayer.GetPVPRealmTypeBuffCount(units));

        void Add(DEFINE_VALUE forTwo, int heroes)
        {
            if (heroes is < 2 or > 4)
                return;
            // The values for 2, 3 and 4 heroes must follow each other in DEFINE_VALUE: 3 heroes
            // read forTwo + 1. A table value of 0 adds nothing.
            if (Tables.GetDefineTableValue(forTwo + heroes - 2) is var passive and not 0)
                passives.Add(passive);
        }
    }
}
