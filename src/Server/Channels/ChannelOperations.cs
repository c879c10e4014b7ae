/*
 * Tells the client where to reach the chat channels and which session key to log in with.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class ChannelOperations
{
    static ChatServerInfoRes TellChatServers(Call call, ChatServerInfoReq request)
    {
        // Both entries lead to the same chat server and differ in kind and id only. Describe wraps
        // the port into a signed 16-bit number, so 40000 is sent as -25536.
        _CHAT_SERVER_INFO[] servers =
        [
            Describe(call, call.Server.Chat, eChatServerType.Normal),
            Describe(call, call.Server.Chat, eChatServerType.Guild),
        ];
        return new ChatServerInfoRes
        {
            chatServer = servers[0],
            guildChatServer = servers[1],
            listAllChatServer = [.. servers],
            channelID = 1,
            nLoginKey = call.Get<Session>().ChannelKey,
        };
    }

    /// <summary>One program serves all channels; the client tells them apart by their numbers.</summary>
    public static _CHAT_SERVER_INFO Describe(Call call, ChannelServer server, eChatServerType kind) =>
        new()
        {
            ServerId = (int)kind + 1,
            ChatServerType = kind,
            PublicIp = call.Get<Session>().Host,
            Port = unchecked((short)server.Port),
            IsService = true,
        };
}
