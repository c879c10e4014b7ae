using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The connection to the territory war's server while the player looks at the war's map. The player's actions go to the game server;
/// what comes of them is told from here to everybody in both guilds.
/// </summary>
public sealed partial class AGuildDominionModule : Component, IEndsWithSession
{
    /// <summary>Seconds without a connection after which the player is asked.</summary>
    const double Pause = 1;

    static AGuildDominionModule? current;

    readonly ChannelLink link;
    _CHAT_SERVER_INFO? serverInfo;
    bool isDelayUIPopup,
        isAsking;

    public static AGuildDominionModule? instance => current.Alive();

    public long guildNo { get; private set; }

    /// <summary>The map was shown while the connection was lost, since the callbacks were set.</summary>
    public bool IsReconnect { get; private set; }

    static UPlayerGuildDominionData War => Player.playerGuildDominionData;

    public AGuildDominionModule()
    {
        link = new ChannelLink(LogIn);
    }

    void LogIn() =>
        link.LogIn(
            new PROTOCOL_GUILD_DOMINATION_LOGIN_REQ
            {
                UserNo = NetGlobalData.Suid,
                GuildNo = guildNo,
                MapKey = War.mapKey ?? "",
            }
        );

    public override void OnCreated()
    {
        current = this;
        ReceiveNews();
    }

    public override void OnDestroyed() => Disconnect();

    public void SetServerInfo(_CHAT_SERVER_INFO server)
    {
        serverInfo = server;
        guildNo = Player.netPlayerData.guildNo;
    }

    /// <summary>Connects unless that is done; <c>onCallBackLogin</c> hears of it.</summary>
    public void ConnectServer()
    {
        if (!IsConnected())
            Connect();
    }

    void Connect()
    {
        if (serverInfo is { } server)
            link.Connect(server);
    }

    public void Disconnect()
    {
        link.Stop();
        ShowWaitIndicator(false);
        isAsking = false;
    }

    public bool IsConnected() => link.Client.IsConnected();

    public void EndSession()
    {
        Disconnect();
        ClearCallBack();
    }

    public override void OnFrame()
    {
        link.Step();
        if (link.DownFor == 0 || isAsking)
            return;
        // Nobody is asked in the middle of a battle, nor after it when the line has long been back. An open request has a question of
        // its own, and may begin a battle: a second one would still stand over that.
        if (IsInBattle || IsRequestOpen)
        {
            ShowWaitIndicator(false);
            // A map that stays in sight loads what it has missed.
            IsReconnect |= !IsInBattle;
            if (link.DownFor > Pause)
                Connect();
            return;
        }
        ShowWaitIndicator(true);
        if (link.DownFor > Pause)
            AskToReconnect();
    }

    /// <summary>Also on the way there and back.</summary>
    static bool IsInBattle =>
        UGameStatices.IsInGameScene(Player.currentSceneMode) || UGameStatices.IsInGameScene(Player.loadingToNextSceneMode);

    /// <summary>
    /// It may also wait to be sent again. What the game asks by itself doesn't count: without a question, nobody would hear of the line.
    /// </summary>
    static bool IsRequestOpen =>
        UGameProtocol.Existing is { } server
        && (server.AwaitsAnswer || server.retryReqProtocol is { } lost && server.MissedAfter(lost) != null);

    void AskToReconnect()
    {
        isAsking = true;
        IsReconnect = true;
        ShowWaitIndicator(false);
        var texts = Tables;
        UISystemDialog.ShowPopupDialog_TwoEX(
            texts.GetAppStringTableText(TextKey.Str_Notification),
            texts.GetAppStringTableText(TextKey.Str_Instability_Communication),
            texts.GetAppStringTableText(TextKey.Str_Retry),
            texts.GetAppStringTableText(TextKey.Cancel),
            Req_GuildDominationTcpServer,
            ConnectCancel
        );
    }

    /// <summary>The war may go on at another address.</summary>
    public void Req_GuildDominationTcpServer() =>
        UGameProtocol.instance.Req_GuildDominationTcpServer(
            answer =>
            {
                isAsking = false;
                if (answer is not GuildDominationTcpServerRes found)
                    return;
                serverInfo = found.dominationServer;
                Connect();
            },
            _ => isAsking = false
        );

    public void ConnectCancel()
    {
        isAsking = false;
        onCallBackConnectCancel?.Invoke();
    }

    /// <summary>Shows the wait indicator once, however many attempts fail.</summary>
    void ShowWaitIndicator(bool on)
    {
        if (isDelayUIPopup == on)
            return;
        isDelayUIPopup = on;
        // The answer to a request that is on its way must not take it away.
        if (on)
            UISystemDialog.ShowPushDelayUI();
        else
            UISystemDialog.ShowPopDelayUI();
    }
}
