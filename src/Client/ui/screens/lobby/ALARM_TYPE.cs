namespace Kestrin.Client.Lobby;

/// <summary>The kinds of red dots on the lobby's buttons.</summary>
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
