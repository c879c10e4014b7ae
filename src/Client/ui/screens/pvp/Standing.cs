/*
 * Shows the player's PvP season and lets the player edit the motto, once as a full panel and once
 * as a single line with a popup editor. Both views read the figures from Standing when they are
 * filled and keep no copy, so they must be filled again after a change. InformationCtrl edits the
 * motto in its own field, while UIMyPVPDataInform hands the editing to UIPVPMessageWindow. Both
 * ways save through SaveComment and then write the stored motto back. UIMyPVPDataInform needs
 * Init, which also prepares the popup, before InitPVPInform.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The player's season in the chosen league, and the motto, which is edited in place.</summary>
public sealed class InformationCtrl : UIBaseCtrl
{
    public LeagueMark leagueMark;
    public Label scoreLabel,
        rankingLabel,
        winningRateLabel,
        winLabel,
        defaatLabel,
        winningStrikeLabel;
    public SceneObject winningStrikeObj;
    public TextureWidget unitTexture;
    public TextInput messageInput;

    public void MakeContent()
    {
        SetMyInfo();
        messageInput.Submitted.Set(OnInputMessage);
        messageInput.Changed.Set(OnInputMessageChange);
    }

    public void SetMyInfo()
    {
        leagueMark.Show(Standing.leagueType);
        SetDesc();
        SetUnitIcon();
        ResetUserMessage();
        // A streak starts at two: with one win in a row the mark stays hidden, with two it
        // appears.
        winningStrikeObj.SetActive(Standing.winContinueCount > 1);
    }

    void SetDesc()
    {
        scoreLabel.Text = Text(TextKey.Point, $"{Standing.pvpScore:N0}");
        // A rank below 1 means that the player has no place yet, so words stand there instead of a
        // medal's text.
        rankingLabel.Text = Standing.pvpRank < 1 ? Text(TextKey.VersusUnranked) : UIRankMedal.Words(Standing.pvpRank);
        winningRateLabel.Text = WinRate;
        winLabel.Text = $"{Standing.winCount}";
        defaatLabel.Text = $"{Standing.loseCount}";
        winningStrikeLabel.Text = $"{Standing.winContinueCount} {Text(TextKey.WinsInARow)}";
    }

    void SetUnitIcon()
    {
        // Without a valid attack team, the portrait comes from the leader of the team that the
        // battle information holds.
        var team = AttackTeam.IsValid() ? AttackTeam : Battle.UGameplayInfo_PVP.AttackTeam;
        unitTexture.Picture = PortraitOf(Account.FindUnitData(team[ETeamSlotType.TeamSlot_Leader]));
    }

    /// <summary>The usual motto can be sent as it is, so it is no longer than the player's own may be.</summary>
    public void ResetUserMessage()
    {
        messageInput.Limit = Const_MaxPVPMessageEditLength;
        messageInput.Value = Motto;
    }

    /// <summary>
    /// Filters the text while it is typed, so the value that OnInputMessage sends has already been
    /// through GetInputEditingText.
    /// </summary>
    public void OnInputMessageChange() => messageInput.Value = UGameStatices.GetInputEditingText(messageInput.Value);

    public void OnInputMessage()
    {
        messageInput.Blur();
        SaveComment(messageInput.Value, ResponseUserMessageSuccess, ResponseUserMessageFail, ResetUserMessage);
    }

    void ResponseUserMessageSuccess(object result) => ResetUserMessage();

    /// <summary>
    /// The field goes back to the stored motto before the code is handled, so a refused text
    /// doesn't stay on the page.
    /// </summary>
    void ResponseUserMessageFail(object code)
    {
        ResetUserMessage();
        PvpLobby.CheckResultCode(code);
    }
}

/// <summary>The player's season in the normal league in one line, with a button that opens the motto's editor.</summary>
public sealed class UIMyPVPDataInform : Component
{
    public UIPVPMessageWindow pvpMessageWindow;
    public Button btn_EditPVPMessage;
    public TextureWidget tex_UserImg;
    public LeagueMark sprite_RankImg;
    public Label label_Name,
        label_CurrentRank,
        label_PvpPoint,
        label_PvpWinPercent,
        label_PvpWinCount,
        label_PvpLoseCount,
        label_WinStrikeCount;
    /// <summary>
    /// May be absent from the layout, which is why it is filled through Write and not directly.
    /// </summary>
    public Label? label_PvpContinueCount;
    public SceneObject object_WinStrike;

    public void Init()
    {
        pvpMessageWindow.Init();
        btn_EditPVPMessage.Clicked.Set(OnOpenEditMessageBtn);
    }

    public void InitPVPInform()
    {
        SetMyPVPInform();
        sprite_RankImg.Show(Standing.leagueType);
        SetWinStrike();
        SetPVPMessage();
    }

    void SetMyPVPInform()
    {
        label_Name.Text = Account.userNick;
        // An unranked player, with a rank below 1, gets a dash here.
        label_CurrentRank.Text = Standing.pvpRank < 1 ? "-" : $"{Standing.pvpRank}";
        label_PvpPoint.Text = $"{Standing.pvpScore:N0}";
        label_PvpWinPercent.Text = WinRate;
        label_PvpWinCount.Text = $"{Standing.winCount}";
        label_PvpLoseCount.Text = $"{Standing.loseCount}";
        Write(label_PvpContinueCount, $"{Standing.winContinueCount}");
    }

    void SetWinStrike()
    {
        object_WinStrike.SetActive(Standing.winContinueCount > 1);
        label_WinStrikeCount.Text = $"{Standing.winContinueCount} {Text(TextKey.InARow)}";
    }

    void SetPVPMessage()
    {
        // This is the leader of the team played last, whichever that was, and not of the chosen
        // attack team. If the hero is no longer found, the picture is cleared.
        var leader = Account.FindUnitData(Account.lastPlayTeamLeaderUnitNo);
        tex_UserImg.Picture = leader == null ? null : UGameStatices.GetUnitTexture(leader.unitTableID, 0);
        pvpMessageWindow.SetPVPMessage();
    }

    public void OnOpenEditMessageBtn() => pvpMessageWindow.SetMessageWindow();
}

/// <summary>The editor of the motto that rivals read.</summary>
public sealed class UIPVPMessageWindow : UIPopupCtrl
{
    public TextInput messageInput;
    public Label label_MyPVPMessage;

    /// <summary>Says that rivals read the motto.</summary>
    public SceneObject mottoNote;
    public Button summitButton;

    /// <summary>
    /// Submitting the field and pressing the button lead to the same save. The window is closed at
    /// the end, so it stays hidden until SetMessageWindow.
    /// </summary>
    public void Init()
    {
        messageInput.Submitted.Set(OnInputMessageText);
        summitButton.Clicked.Set(OnInputMessageText);
        messageInput.Limit = Const_MaxPVPMessageEditLength;
        CloseWindow();
    }

    public void SetPVPMessage()
    {
        label_MyPVPMessage.Text = Standing.userPVPComment;
        mottoNote.SetActive(Standing.userPVPComment != "");
    }

    public void SetMessageWindow()
    {
        Open();
        // Each opening starts from the stored motto, so a draft left by closing the window is
        // dropped.
        messageInput.Value = Standing.userPVPComment;
        messageInput.Focus();
    }

    public void OnCloseBtn() => CloseWindow();

    /// <summary>
    /// Only success closes the window here. After a failure the typed text stays in the field for
    /// another try.
    /// </summary>
    public void OnInputMessageText() => SaveComment(messageInput.Value, OnSaved, PvpLobby.CheckResultCode);

    /// <summary>
    /// Reads the motto from Standing again, so Standing must already hold the new one when this is
    /// called.
    /// </summary>
    void OnSaved(object result)
    {
        SetPVPMessage();
        CloseWindow();
    }
}
