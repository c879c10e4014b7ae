using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Where a monster comes into the battle, and which. In the territory war it may depend on who holds which tiles.</summary>
public sealed class ASpawnMonsterPoint : AMovableSpawnPoint
{
    public enum CheckTileOwnedType
    {
        Neutural,
        PlayerOwned,
        EnemyOwned,
        All,
    }

    public enum CheckGuildSideType
    {
        EnemyGuild,
        PlayerGuild,
    }

    public enum CheckConditionOperateType
    {
        AND,
        OR,
    }

    /// <summary>What the authored count is: the lowest that will do, the highest, or the only one.</summary>
    public enum CheckCountType
    {
        Low,
        High,
        Equal,
    }

    /// <summary>How many tiles of one role a guild must hold.</summary>
    [AuthoredRecord]
    public sealed class GuildDominionRole
    {
        public int roleType,
            countValue;
        public CheckCountType checkCountType;

        public bool Matches(Dictionary<int, int> tileCounts) =>
            tileCounts.TryGetValue(roleType, out var held)
            && checkCountType switch
            {
                CheckCountType.Low => held >= countValue,
                CheckCountType.High => held <= countValue,
                _ => held == countValue,
            };
    }

    /// <summary>Row of the monster table.</summary>
    public int levelMonsterTableID;

    /// <summary>By this key triggers, events and fire points speak of the monster; 0 for none.</summary>
    public int monsterUniqueKey;
    public bool isEnableCustomRelationType;
    public ERelationType customRelationType = ERelationType.PlayerEnemy;

    /// <summary>Switches on the fields below.</summary>
    public bool isEnableGuildDominionRoleType;

    /// <summary>Who must own the tile that is fought over.</summary>
    public CheckTileOwnedType tileOwnedType;

    /// <summary>Whose tiles are counted.</summary>
    public CheckGuildSideType checkGuildSide;
    public CheckConditionOperateType checkOperationType;
    public List<GuildDominionRole> guildDominionRoleTypeList = [];

    static UPlayerGuildDominionData War => Player.playerGuildDominionData;

    public override bool IsInvalidData()
    {
        if (levelMonsterTableID <= 0)
            return true;
        if (!isEnableGuildDominionRoleType || Player.currentSceneMode != ESceneModeType.Scene_InGameGuildDominion)
            return false;
        var counts = checkGuildSide == CheckGuildSideType.PlayerGuild ? War.dominionOurTileCounts : War.dominionEnemyTileCounts;
        return !HasRightOwner() || counts.Count == 0 || !HoldsRoles(counts);
    }

    bool HasRightOwner()
    {
        var owner = War.mapData?.GuildNo ?? 0;
        var isOurs = owner == Player.netPlayerData.guildNo;
        return tileOwnedType switch
        {
            CheckTileOwnedType.Neutural => owner == 0,
            CheckTileOwnedType.PlayerOwned => isOurs,
            CheckTileOwnedType.EnemyOwned => owner != 0 && !isOurs,
            _ => true,
        };
    }

    bool HoldsRoles(Dictionary<int, int> counts)
    {
        var roles = guildDominionRoleTypeList;
        if (checkOperationType == CheckConditionOperateType.OR)
            return roles.Count == 0 || roles.Exists(role => role.Matches(counts));
        var missed = roles.FindIndex(role => !role.Matches(counts));
        if (missed < 0)
            return true;
        // The battle log keeps the roles that matched before the first miss.
        var log = Player.gameplayBattleLog;
        foreach (var role in roles.Take(missed).Select(role => role.roleType).Distinct())
            if (isEnableCustomRelationType && customRelationType == ERelationType.PlayerOur)
                log.SetGuildDominionOurGimmickMomnsterRoleTypeCount(role, 1);
            else
                log.SetGuildDominionEnemyGimmickMomnsterRoleTypeCount(role, 1);
        return false;
    }
}
