namespace Kestrin.Client.Lobby;

/// <summary>What a dot on a button of the lobby tells of.</summary>
public enum ALARM_TYPE
{
    SecretStage,
    Expedition,
    ExpeditionResource,
    Buddy,
    UnitBook,
    Achievement,
    GuildTime,
    Guild,
    EventAchievement,
    Summon,
    DailySummon,
    GuideMission,
    TimeStore,
    RubyStore,
}
