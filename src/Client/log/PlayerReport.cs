namespace Kestrin.Client;

static class PlayerReport
{
    /// <summary>What most events begin with: the time, the channels through which the player signs in, the level.</summary>
    public static object[] Who =>
        [Player.GetNowTime(), HVSDKController.Instance.GetChannelTypeToString(), $"{Player.netPlayerData.userLevel}"];
}
