using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// Owns the connection to the game server's gate: handshake and authentication, the order of answers, results that end the
/// session, time-outs and their retries. It lives as long as the player object.
/// </summary>
public sealed class AWebClientModule : Component, BinaryWebClientHandler
{
    public enum EServerURL
    {
        Develop,
        Max,
    }

    /// <summary>How often the report of a won battle or a played puzzle is sent again without asking.</summary>
    public const int AUTO_RETRY_COUNT = 3;

    static AWebClientModule? current;

    Action<ResultCode, HandShakeRes>? onSuccHandShake,
        onFailHandShake;
    Action<AuthRes>? onSuccessServerConnect;
    Action<int>? onFailServerConnect;
    int stageClearErrorCount;

    /// <summary>What becomes of the battle whose result the player has given up.</summary>
    int givenUpText;

    public static AWebClientModule? instance => current.Alive();

    /// <summary>The gate's whole address.</summary>
    public static string serverAdress { get; private set; } = "";

    public BinaryWebClient client { get; private set; } = null!;

    /// <summary>The game servers that this device knows, by <see cref="EServerURL"/>.</summary>
    public static string[] serverURL => [GameServers.Gate];

    public override void OnCreated() => current = this;

    /// <param name="server">Host, with its port if it is not the usual one.</param>
    public void Initialize(string server)
    {
        serverAdress = $"http://{server}/Gate.aspx";
        client?.Dispose();
        var setting = SettingConfigScript.KestrinConfig?.ActiveSetting ?? new();
        client = new BinaryWebClient(serverAdress, setting.networkRetryCount, setting.networkTimeout, setting.enableMaxIdleTime)
        {
            Handler = this,
        };
        Object.GetOrAdd<UGameProtocol>().refClient = client;
    }

    public override void OnFrame()
    {
        // Frames that run as fast as they can would otherwise be over before the server has answered.
        if (World.Settings.Repeatable)
            client.Await();
        client.Process();
    }

    /// <summary>
    /// What a screen asks while it opens leaves now, and is answered while this frame is drawn. Answers wait for the next frame: what
    /// they open would be drawn once without its tweens and poses, since those had their turn before. Under the black mask nobody
    /// would see that, and the screen opens sooner.
    /// </summary>
    public override void OnLate()
    {
        if (World.Settings.Repeatable)
            return;
        if (UISystemDialog.instance?.blackMaskCtrl.IsOpaque == true)
            client.Process();
        else
            client.SendNext();
    }

    public override void OnDestroyed()
    {
        client.Dispose();
        if (current == this)
            current = null;
    }

    // --- handshake and authentication ---

    public void ConnectServerHandShake(
        Action<ResultCode, HandShakeRes>? success,
        Action<ResultCode, HandShakeRes>? failure = null
    )
    {
        onSuccHandShake = success;
        onFailHandShake = failure;
        client.RequestHandShake();
    }

    public void OnHandShaked(HandShakeRes response, ResultCode result, DateTime serverTime)
    {
        UGameProtocol.instance.retryReqProtocol = null;
        var told = result == ResultCode.Success ? onSuccHandShake : onFailHandShake;
        onSuccHandShake = null;
        onFailHandShake = null;
        told?.Invoke(result, response);
    }

    public void OnRequestAuth4PC(Action<int>? success, Action<int>? failure, string inNick)
    {
        onSuccessServerConnect = _ => success?.Invoke((int)ResultCode.Success);
        onFailServerConnect = failure;
        client.RequestAuth4PC(inNick);
    }

    /// <summary>Whether there is an account of this name. Nobody is logged in by that.</summary>
    public void AskForAccount(string nick, Action<bool> told)
    {
        onSuccessServerConnect = answer => told(!answer.IsNewUser);
        onFailServerConnect = _ => told(true);
        client.RequestAuth4PC(nick);
    }

    /// <summary>With the nickname that this device keeps.</summary>
    public void OnRequestAuth(Action<AuthRes>? success, Action<int>? failure)
    {
        onSuccessServerConnect = success;
        onFailServerConnect = failure;
        client.RequestAuth(Device.Name, UUserNickID.ReadUserNickID());
    }

    /// <summary>As <see cref="OnRequestAuth"/>, for a caller that needs only the result's code.</summary>
    public void OnRequestAuthOldCode(Action<int>? success, Action<int>? failure) =>
        OnRequestAuth(_ => success?.Invoke((int)ResultCode.Success), failure);

    public void OnAuthenticated(AuthRes response, ResultCode result)
    {
        UGameProtocol.instance.retryReqProtocol = null;
        var success = onSuccessServerConnect;
        var failure = onFailServerConnect;
        onSuccessServerConnect = null;
        onFailServerConnect = null;
        if (result == ResultCode.Success)
            success?.Invoke(response);
        else
        {
            UUserNickID.userNick = "";
            failure?.Invoke((int)result);
        }
    }

    // --- answers ---

    /// <summary>The text that explains a refusal.</summary>
    public static int GetServerErrorCodeToStringID(ResultCode code) => 1000 + (ushort)code;

    /// <summary>Why the launcher can't go on, in words, with the code below them for whoever is asked for help.</summary>
    public static string Explain(ResultCode code) =>
        $"{GameText.Find($"{GetServerErrorCodeToStringID(code)}")}\n{code}".TrimStart();

    public void OnProcess(ReqAndRes exchange)
    {
        var message = exchange.Res.Protocol!;
        var result = exchange.Res.Result;
        var number = exchange.Res.PacketNo;
        if (!CheckResultCode(result))
            return;
        if (RequestKind.Of(exchange.Req.Protocol!.Packet).Numbering == Numbering.Counted)
        {
            if (number < (uint)NetGlobalData.PacketNo)
                return;
            NetGlobalData.PacketNo++;
        }
        stageClearErrorCount = 0;
        UGameProtocol.instance.retryReqProtocol = null;
        UGameProtocol.instance.Receive(message, result, exchange.Req.Protocol);
    }

    /// <summary>False for results after which there is no session any more; a dialog leads to the login, or out of the game.</summary>
    public bool CheckResultCode(ResultCode code)
    {
        Action? way = code switch
        {
            ResultCode.eHANDSHAKE_VERSION_DIFF
            or ResultCode.eINVALID_PACKET_NO
            or ResultCode.eINVALID_ENCRYPT
            or ResultCode.eSESSION_TIMEOUT => GotoLogin,
            ResultCode.eREGION_BLOCK => ShutdownApp,
            _ => null,
        };
        if (way == null)
            return true;
        UISystemDialog.ShowDelayUI(false);
        UISystemDialog.AppString_PopupDialog_One(
            TextKey.Str_Notification,
            GetServerErrorCodeToStringID(code),
            TextKey.Confirm,
            way
        );
        return false;
    }

    // --- time-outs ---

    public void OnProcessTimeOut(Protocol request)
    {
        var protocol = UGameProtocol.instance;
        protocol.TimedOut(request);
        // However often it is sent again, the server can't read it.
        if (client.HasUnknownKey)
        {
            CheckResultCode(ResultCode.eINVALID_ENCRYPT);
            return;
        }
        // A machine that has just woken up may need a while to find its network, and no question should stand over a battle for that.
        if (protocol.MissedAfter(request) is not { } missed)
        {
            protocol.REQ_Retry();
            return;
        }
        KestrinLogAPI.ConnectionError(
            UGameStatices.GetNetworkTime(),
            "time_out",
            Device.Network,
            (int)missed.Packet,
            Device.Model,
            Device.System
        );
        if (IsResult(missed) && !client.LacksRoom && stageClearErrorCount++ < AUTO_RETRY_COUNT)
        {
            protocol.REQ_Retry();
            return;
        }
        stageClearErrorCount = 0;
        AskWhetherToRetry(missed);
    }

    static bool IsResult(Protocol request) => request.Packet is Packet.StageClearReq or Packet.StagePuzzleEndReq;

    /// <summary>An impatient back key must not end the session.</summary>
    void AskWhetherToRetry(Protocol missed)
    {
        // After a purchase nobody can say whether it counted: the account is asked for anew.
        var isPurchase = Player.isPurchasingCashItem;
        Player.isPurchasingCashItem = false;
        UISystemDialog.ShowPopupDialog_Keep(
            Tables.GetAppStringTableText(TextKey.Str_Notification),
            WhatIsLost(missed),
            Tables.GetAppStringTableText(TextKey.Str_Retry),
            missed.Packet switch
            {
                Packet.StageClearReq => TextKey.GiveUp,
                Packet.StagePuzzleEndReq => TextKey.NotNow,
                _ => Tables.GetAppStringTableText(TextKey.ToTheTitle),
            },
            isPurchase ? GotoLogin : UGameProtocol.instance.REQ_Retry,
            missed.Packet == Packet.StageClearReq ? GiveUpStageResult : GotoLogin
        );
    }

    /// <summary>The launcher asks, too, and has only its own texts: the game's are for requests that come later.</summary>
    string WhatIsLost(Protocol missed)
    {
        var text =
            client.LacksRoom ? Tables.GetAppStringTableText(TextKey.TheGameCantBeSaved)
            : missed.Packet == Packet.StagePuzzleEndReq ? Tables.GetGameStringTableText(TextKey.PuzzleResultNotConfirmed)
            : IsNeededByBattle(missed) ? Tables.GetGameStringTableText(TextKey.BattleResultNotConfirmed)
            : RequestKind.Of(missed.Packet).IsEntry ? Tables.GetGameStringTableText(TextKey.EntryNotConfirmed)
            // The last word about a result that the player has given up: not everything is saved.
            : missed.Packet == Packet.ClientLogReq ? Tables.GetGameStringTableText(givenUpText)
            : Tables.GetAppStringTableText(TextKey.Str_Instability_Communication);
        return IsResult(missed) || Device.Network == Reachability.NotReachable ? text : $"{text}\n{(int)missed.Packet}";
    }

    /// <summary>Who plays on in Encore may be in the next wave already, and has all rewards at stake.</summary>
    static bool IsNeededByBattle(Protocol request) =>
        RequestKind.Of(request.Packet).IsNeededByBattle || request is StageWaveGoOrStopReq { IsContinueNextWave: true };

    /// <summary>The result of a battle is dropped only when the player says so; the server is told of the loss.</summary>
    void GiveUpStageResult()
    {
        // Without room the server has done nothing. Otherwise only its answer may have been lost.
        givenUpText = client.LacksRoom ? TextKey.BattleResultGivenUp : TextKey.BattleResultUnknown;
        UGameProtocol.instance.retryReqProtocol = null;
        UGameProtocol.instance.Request_ClientLogRes(OnClientLog, OnClientLog);
    }

    public void OnConnectionError(string message) =>
        KestrinLogAPI.ConnectionError(
            UGameStatices.GetNetworkTime(),
            "response_err",
            Device.Network,
            message,
            Device.Model,
            Device.System
        );

    void OnClientLog(object _) =>
        UISystemDialog.ShowPopupDialog_One(TextKey.Str_Notification, givenUpText, TextKey.Confirm, GotoLogin);

    /// <summary>Back to the launcher; everything that belongs to the menus goes.</summary>
    public void GotoLogin()
    {
        if (UGameProtocol.Existing is { } protocol)
            protocol.retryReqProtocol = null;
        foreach (var screen in World.FindAll<IEndsWithSession>())
            screen.EndSession();
        World.Find<LobbyMenuData>()?.Destroy();
        UInGamePlayerData.DestroyInGameDatas();
        Player.isAttachedGameplayCtrl = false;
        UIBaseCtrl.FindAndDestroyTaggedObject(UGameStatices.CONST_TAG_GameController);
        Player.SetLoadingToNextScene(ESceneModeType.Scene_Launcher, "");
    }

    /// <summary>To the store; a request that waited for its retry is given up.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void GotoCashStore()
    {
        UGameProtocol.instance.retryReqProtocol = null;
        Player.SetLoadingToNextScene(ESceneModeType.Scene_CashStore, "");
    }

    public void ShutdownApp() => Device.Quit();
}

/// <summary>What outlives scenes but not the session: top bar, chat, registered screens.</summary>
public interface IEndsWithSession
{
    void EndSession();
}
