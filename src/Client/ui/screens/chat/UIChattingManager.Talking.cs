using System.Globalization;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Chat;

/// <summary>
/// Sends the player's messages and the announcements of rare gains. Nothing is shown at once: the line comes back from the server
/// like everybody's.
/// </summary>
public sealed partial class UIChattingManager
{
    const int WrongLength = TextKey.Chatting_Invalid_Length,
        Blocked = TextKey.Error_BlockChat;

    /// <summary>Rows of the guild table with the texts for what happens to members.</summary>
    const int SecretStageText = 29,
        UnitText = 34,
        OrbText = 35;
    const int RareUnit = 5,
        RareOrb = 4;

    static string Me => Player.netPlayerData.userNick;

    /// <summary>Drops the signs that chat doesn't take from the line that is being typed.</summary>
    public void OnInputEditingText()
    {
        var accepted = UGameStatices.GetInputEditingText(chattingInput.Value);
        if (accepted != chattingInput.Value)
            chattingInput.Value = accepted;
        ShowLength();
    }

    public void OnInputChattingText()
    {
        if (isChoosing)
        {
            OnChannelInput();
            return;
        }
        // Also after a press on the button one can write on at once, whether or not the line could be sent.
        chattingInput.Focus();
        if (IsBlockChat())
            return;
        if (chattingInput.Value.Length is < 1 or > Const_Chatting_Value)
        {
            UISystemDialog.ShowPopupDialog_One(TextKey.Str_Notification, WrongLength, TextKey.Confirm);
            return;
        }
        if (!IsReadyToSay())
            return;
        Say(UGameStatices.GetFilteringText(chattingInput.Value));
        chattingInput.Value = "";
    }

    /// <summary>What the player has said and where, until it comes back.</summary>
    (string Text, EChatType Where)? underWay;

    eCHAT_STATE? ShownState => StateOf(currentChatType);

    static eCHAT_STATE? StateOf(EChatType type) => type == EChatType.Guild ? Chat?.eGuildChatState : Chat?.eChatState;

    /// <summary>A line that went into a lost connection returns to the entry, unless the player has written on.</summary>
    void GiveBackLostLine()
    {
        if (underWay is not { } line || StateOf(line.Where) == eCHAT_STATE.Sending)
            return;
        underWay = null;
        if (StateOf(line.Where) is eCHAT_STATE.Login or eCHAT_STATE.Receive || chattingInput.Value != "")
            return;
        chattingInput.Value = line.Text;
        if (IsOpen)
            UISystemDialog.ShowSlideMessage(TextKey.ChatReconnects);
    }

    /// <summary>While the connection is down or the last line is under way, nothing is sent, and what the player wants to say stays.</summary>
    bool IsReadyToSay()
    {
        if (currentChatType == EChatType.Guild && Player.netPlayerData.guildNo == 0)
        {
            OnChatSwapGuild();
            return false;
        }
        if (ShownState is eCHAT_STATE.Login or eCHAT_STATE.Receive)
            return true;
        if (ShownState is not (null or eCHAT_STATE.None or eCHAT_STATE.Sending))
            UISystemDialog.ShowSlideMessage(TextKey.ChatReconnects);
        return false;
    }

    void Say(string text)
    {
        underWay = (text, currentChatType);
        (currentChatType == EChatType.Guild ? guildChatScrollView : chatScrollView).ResetPosition();
        if (currentChatType == EChatType.Guild)
            Chat?.REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD(
                new _GUILD_CHAT_INFO
                {
                    Message = new _GUILD_BOARD { Message = text, MemberName = Me },
                }
            );
        else
            Chat?.REQ_PROTOCOL_CHAT_SEND_MESSAGE(
                new _CHAT_INFO
                {
                    szMessage = text,
                    szUserName = Me,
                    nGainType = (int)EChattingType.Normal,
                }
            );
    }

    /// <summary>Whether the player is barred from the chat; if so, tells until when.</summary>
    public bool IsBlockChat()
    {
        var account = Player.netPlayerData;
        if (!DateTime.TryParse(account.blockChatEndTime, CultureInfo.InvariantCulture, out var end) || end == default)
            return false;
        if (Player.GetNowTime() > end)
        {
            account.blockChatEndTime = "";
            return false;
        }
        UISystemDialog.ShowPopupDialog_One(
            TextKey.Str_Notice,
            string.Format(Text(Blocked), end.Year, end.Month, end.Day, end.Hour, end.Minute),
            TextKey.Confirm
        );
        return true;
    }

    /// <param name="inGetString">The text that says where from.</param>
    public void UnitGainMessage(int inUnitTableID, int inUnitGrade, int inGetString)
    {
        if (inUnitGrade < RareUnit)
            return;
        Announce(
            new _CHAT_INFO
            {
                szUserName = Me,
                nGainType = (int)EChattingType.Unit,
                nGainPlace = inGetString,
                nGainId = inUnitTableID,
                nGainGrade = inUnitGrade,
            }
        );
        TellGuild(UnitText, Me, (int)EChattingType.Unit, inGetString, inUnitTableID, inUnitGrade);
    }

    public void OrbGainMessage(int inOrbTableID, EOrbGainPlace inOrbGainPlace)
    {
        if (Tables.GetOrbTable(inOrbTableID) is not { grade: >= RareOrb })
            return;
        Announce(
            new _CHAT_INFO
            {
                szUserName = Me,
                nGainType = (int)EChattingType.Orb,
                nGainPlace = (int)inOrbGainPlace,
                nGainId = inOrbTableID,
            }
        );
        TellGuild(OrbText, Me, (int)inOrbGainPlace, (int)EChattingType.Orb, inOrbTableID);
    }

    public void OpenSecretStageMessage(int inStageGroupID) =>
        Announce(
            new _CHAT_INFO
            {
                szUserName = Me,
                nGainType = (int)EChattingType.SecretStageOpen,
                nGainId = inStageGroupID,
            }
        );

    public void OpenGuildSecretStageMessage(int inStageGroupID, string inGuildName)
    {
        Announce(
            new _CHAT_INFO
            {
                szUserName = inGuildName,
                nGainType = (int)EChattingType.GuildSecretStageOpen,
                nGainId = inStageGroupID,
            }
        );
        TellGuild(SecretStageText, inStageGroupID);
    }

    public void CreateGuildMessage(string inCreateMsg) =>
        Announce(
            new _CHAT_INFO
            {
                szUserName = Me,
                nGainType = (int)EChattingType.Announcement,
                szMessage = inCreateMsg,
            }
        );

    void Announce(_CHAT_INFO line)
    {
        Chat?.REQ_PROTOCOL_CHAT_SEND_MESSAGE(line);
        chattingInput.Value = "";
    }

    static void TellGuild(int row, params object[] fields) =>
        Chat?.REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD_NOTICE(
            new _GUILD_CHAT_INFO
            {
                Message = new _GUILD_BOARD { Message = string.Join('/', [Tables.GetGuildTable(row)?.value ?? 0, .. fields]) },
            }
        );
}
