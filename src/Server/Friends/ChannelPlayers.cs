using System.Globalization;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// Who plays here under which id of a social channel or a store, kept with the world. No channel vouches for an id, so it belongs to
/// the account that named it last.
/// </summary>
[Stored("ChannelPlayers")]
public sealed class ChannelPlayers
{
    /// <summary>No channel has longer ids. The limit keeps a client from filling the store.</summary>
    const int LongestId = 64;

    /// <summary>The account's number by the number of the channel, a colon and the player's id there.</summary>
    public Dictionary<string, long> Accounts { get; set; } = [];

    public static ChannelPlayers Of(Store store) => store.World.Get<ChannelPlayers>();

    /// <summary>An account has one id on each channel. Guests have none.</summary>
    public void Link(long userNo, _HV_CHANNEL_INFO player)
    {
        if (player.ChannelId.Length is 0 or > LongestId || !Enum.IsDefined(player.ChannelType))
            return;
        if (ChannelsOf(userNo).Find(linked => linked.ChannelType == player.ChannelType) is { } old)
            Accounts.Remove(Key(old.ChannelType, old.ChannelId));
        Accounts[Key(player.ChannelType, player.ChannelId)] = userNo;
    }

    /// <summary>Nothing for somebody who doesn't play here.</summary>
    public long? Find(HalvornChannelType channel, string id) =>
        Accounts.TryGetValue(Key(channel, id), out var userNo) ? userNo : null;

    public List<_HV_CHANNEL_INFO> ChannelsOf(long userNo) =>
        [
            .. from entry in Accounts
            where entry.Value == userNo
            let colon = entry.Key.IndexOf(':')
            select new _HV_CHANNEL_INFO
            {
                ChannelType = (HalvornChannelType)int.Parse(entry.Key[..colon], CultureInfo.InvariantCulture),
                ChannelId = entry.Key[(colon + 1)..],
            },
        ];

    static string Key(HalvornChannelType channel, string id) => FormattableString.Invariant($"{(int)channel}:{id}");
}
