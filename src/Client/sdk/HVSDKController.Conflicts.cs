using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

// A channel that belongs to another account, or to none yet: the player may change to that account or begin anew. Both lead back to
// the launcher.
public sealed partial class HVSDKController
{
    /// <summary>The account to which a channel belongs already.</summary>
    public sealed record OtherPIDGameDTO(long UserNo, string Pid, string NickName, int Level);

    Session.ChannelConnectOption? otherChannelConnectOption;

    public OtherPIDGameDTO? OtherDTO { get; private set; }

    /// <summary>Makes the session's key of the other account.</summary>
    public uint TempHash { get; private set; }

    /// <summary>Handles the game server's answer that the channel has another account.</summary>
    internal void Meet(ChannelSyncUserDataRes found)
    {
        TempHash = found.Hash;
        OtherDTO = new(found.UserNo, found.HalvornPID, found.UserName, UGameStatices.CalculUserLevel(found.UserExp).Level);
    }

    void ConnectChannelFailLoadOtherPID(List<Session.ChannelConnectOption> options)
    {
        if (options.Find(option => option.Type == ChannelConnectOptionType.LoadChannelConnection) is not { } other)
        {
            GiveUp();
            return;
        }
        otherChannelConnectOption = other;
        UGameProtocol.instance.REQ_ChannelSyncUserDataReq(
            IsNewUser ? ShowAccountInfo : OtherPIDLoadPopup,
            IsNewUser ? ChannelSyncUserDataFailProcess : ChannelSyncUserDataFailProcessFromOption,
            other.PlayerID,
            new _HV_CHANNEL_INFO { ChannelType = (HalvornChannelType)other.ChannelCode, ChannelId = other.ChannelID }
        );
    }

    void ShowAccountInfo() => LoginCtrl?.ShowAccountInfo();

    /// <summary>Asks whether to go on with it.</summary>
    public void OtherPIDLoadPopup() =>
        Ask(
            $"Lv.{OtherDTO?.Level} {OtherDTO?.NickName}\n{Text(EStrID.Str_LoadPID)}",
            SetSelectChannelConnectOptionApply,
            SetSelectChannelConnectOptionCancel
        );

    /// <summary>The player takes the other account.</summary>
    public void SetSelectChannelConnectOptionApply()
    {
        if (otherChannelConnectOption is not { } other)
            return;
        ChangeAccount();
        Relocate(() => OnSetSelectChannelConnectOptionCallback(other));
    }

    void OnSetSelectChannelConnectOptionCallback(Session.ChannelConnectOption other)
    {
        UClientGameDataUtil.ResetClientData();
        linkedChannelListFromHalvorn.Clear();
        linkedChannelListFromHalvorn.Add((HalvornChannelType)other.ChannelCode);
        SignInToGameServices();
        Report(true);
        AWebClientModule.instance?.GotoLogin();
    }

    /// <summary>The player stays; the channel is let go.</summary>
    public void SetSelectChannelConnectOptionCancel() =>
        HVSession.DisconnectFromChannel((int)tryConnectChannelType, CancelDisconnectChanner);

    void CancelDisconnectChanner(Result result)
    {
        if (result.IsSuccess)
            linkedChannelListFromHalvorn.Remove(tryConnectChannelType);
        GiveUp();
    }

    /// <summary>From here on requests are the other account's.</summary>
    void ChangeAccount()
    {
        NetGlobalData.SetHash(TempHash);
        ForgetChannels();
    }

    /// <summary>A new player has nothing to lose and moves to the other account at once.</summary>
    void ChannelSyncUserDataFailProcess(int code) =>
        ExplainMissingAccount(code, () => Relocate(OnRelocationPIDtoSelectChannelConntectCallback));

    /// <summary>Whoever has played already is asked first.</summary>
    void ChannelSyncUserDataFailProcessFromOption(int code) =>
        ExplainMissingAccount(
            code,
            () => Ask(EStrID.ExistAuthNewGame, ExistAuthNewGameApply, SetSelectChannelConnectOptionCancel)
        );

    /// <param name="code">Why the game server doesn't tell about the other account.</param>
    /// <param name="begin">What to do when the game has never seen that account, so that it could begin here.</param>
    void ExplainMissingAccount(int code, Action begin)
    {
        switch ((ResultCode)(ushort)code)
        {
            case ResultCode.Fail or ResultCode.eAUTH_NOT_EXIST_AUTH_INFO:
                begin();
                break;
            case ResultCode.eAUTH_INVALID_HALVORN:
                Say(EStrID.Error_NotFoundAccount, Device.Quit);
                break;
            default:
                RefuseUnknown(code);
                break;
        }
    }

    /// <summary>The publisher knows the other account, the game server doesn't: the player moves to it.</summary>
    void Relocate(Action done) =>
        HVSession.SelectChannelConnectOption(
            otherChannelConnectOption!,
            result =>
            {
                if (result.IsSuccess)
                    done();
                else
                    Say(EStrID.Error_NotFoundAccount, OnGotoLogo);
            }
        );

    /// <summary>The new player signs in again, now as the other account.</summary>
    void OnRelocationPIDtoSelectChannelConntectCallback()
    {
        AccountReports.Reached(SignInCheckPoint.SignInAsked);
        HVSession.SignIn(OnSessionSignInResult);
    }

    void ExistAuthNewGameApply() => Relocate(OnRelocationPIDtoSelectChannelConntectCallBackFromOption);

    /// <summary>The player leaves the own account and begins anew as the other one.</summary>
    void OnRelocationPIDtoSelectChannelConntectCallBackFromOption()
    {
        UGameProtocol.instance.Req_SynchronizeChannelInfo(TriedChannel());
        ChangeAccount();
        AWebClientModule.instance?.GotoLogin();
        ResetInstanceVar();
    }

    void ConnectChannelFailNewChannel(List<Session.ChannelConnectOption> options)
    {
        if (options.Find(option => option.Type == ChannelConnectOptionType.CreateChannelConnection) is not { } fresh)
        {
            GiveUp();
            return;
        }
        otherChannelConnectOption = fresh;
        NewChannelConntectPopup();
    }

    void NewChannelConntectPopup() => Ask(EStrID.NewGameConfirm, OnApplyNewGame, GiveUp);

    void OnApplyNewGame()
    {
        ChangeAccount();
        HVSession.SelectChannelConnectOption(otherChannelConnectOption!, OnSelectChannelConntectCallback);
    }

    void OnSelectChannelConntectCallback(Result result)
    {
        UClientGameDataUtil.ResetClientData();
        AWebClientModule.instance?.GotoLogin();
        if (!result.IsSuccess)
            return;
        ResetInstanceVar();
        Report(true);
    }
}
