/*
 * Shows one chat line by switching on the part made for its kind of message. SetChattingText
 * stores the line and where it is shown, then SettingTextType hides the parts used before and
 * picks one by nGainType. Part switches a part on, and Gain also has it name its channel. Both
 * return null for a part that is missing or destroyed, and its filling is skipped.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Chat;

/// <summary>A line of the chat: it shows the part that fits what it says, and is used again for later lines.</summary>
public sealed class UIChattingTypeText : UIBaseCtrl
{
    public enum EShowType
    {
        Chatting,
        Instant,
        None,
    }

    public UIChatting_Normal chatObject_Noraml;
    public UIChatting_Normal? chatObject_Guild;
    public UIChatting_Unit chatObject_Unit;
    public UIChatting_Orb chatObject_Orb;
    public UIChatting_SecretStage chatObject_SecretStage;
    public UIChatting_Announcement chatObjectAnnouncement;

    /// <summary>The server's news have a part of their own in the chat, and two above the screen, where lines don't drive them away.</summary>
    public UIChatting_Notice? chatObject_Notice;
    public UIChatting_GM_Messge? gmMsg;
    public UIChatting_GuildWarMsg? guildWarMsg;

    /// <summary>In the chat, or alone above the screen.</summary>
    public EShowType showType;

    public _CHAT_INFO? ChatInfo { get; set; }

    /// <summary>
    /// None counts as in the chat here: gain buttons open their preview, and notices go to
    /// chatObject_Notice.
    /// </summary>
    bool IsAlone => showType == EShowType.Instant;

    /// <summary>Whether something still shows.</summary>
    public bool IsShown => Object.Children.Any(part => part.ActiveSelf);

    public void SetChattingText(_CHAT_INFO line, EShowType type)
    {
        // Both values must be set before SettingTextType, which reads them itself and through
        // IsAlone and Gain.
        ChatInfo = line;
        showType = type;
        SettingTextType();
    }

    /// <summary>Shows the part that fits the line, and fills it.</summary>
    public void SettingTextType()
    {
        // gmMsg and guildWarMsg are left out on purpose of their timers: they hide themselves
        // after 6 and 3 seconds, even if another line comes meanwhile.
        foreach (
            var part in new UIBaseCtrl?[]
            {
                chatObject_Noraml,
                chatObject_Guild,
                chatObject_Unit,
                chatObject_Orb,
                chatObject_SecretStage,
                chatObjectAnnouncement,
                chatObject_Notice,
            }
        )
            part.Alive()?.Object.SetActive(false);
        if (ChatInfo is not { } line)
            return;
        switch ((EChattingType)line.nGainType)
        {
            case EChattingType.Normal:
                Part(chatObject_Noraml)?.SetNomalTypeText(line.nGainType, line.szUserName, line.szMessage, line.nUserNo);
                break;
            case EChattingType.Guild:
                Part(chatObject_Guild)?.SetNomalTypeText(line.nGainType, line.szUserName, line.szMessage, line.nUserNo);
                break;
            case EChattingType.Unit or EChattingType.GuildGetUnit:
                Gain(chatObject_Unit)?.SetUnitTypeText(line.szUserName, line.nGainId, line.nGainGrade, line.nGainPlace, !IsAlone);
                break;
            case EChattingType.Orb or EChattingType.GuildGetOrb:
                // For an orb, nGainValue carries the prefix id that the preview needs.
                Gain(chatObject_Orb)
                    ?.SetOrbTypeText(line.szUserName, line.nGainId, line.nGainValue, (EOrbGainPlace)line.nGainPlace, !IsAlone);
                break;
            case EChattingType.SecretStageOpen or EChattingType.GuildSecretStageOpen:
                Gain(chatObject_SecretStage)
                    ?.SetSecretStageTypeText(
                        line.szUserName,
                        line.nGainId,
                        line.nGainType == (int)EChattingType.GuildSecretStageOpen
                    );
                break;
            case EChattingType.Announcement:
                Part(chatObjectAnnouncement)?.SetText(line.szMessage);
                break;
            case EChattingType.Notice:
                // Part isn't needed for news, which switch themselves on if their text can be
                // read. A message with fewer than four fields between slashes stays hidden.
                if (IsAlone)
                    gmMsg.Alive()?.MakeMsg(line.szMessage);
                else
                    chatObject_Notice.Alive()?.SetNoticeTypeText(line.szMessage);
                break;
            // Within the chat this kind matches no case, so the line shows nothing.
            case EChattingType.GuildWarNotice when IsAlone:
                guildWarMsg.Alive()?.MakeMsg(line.szMessage);
                break;
        }
    }

    T? Gain<T>(T part)
        where T : UIChatting_Gain
    {
        // The type has to be set before the caller fills the part, because SetType moves the
        // sentence behind the channel's name and Show places the button after the sentence. With
        // the sentence at 80 and 200 wide, a button 100 wide gets its middle at 80 + 200 + 12 + 50
        // = 342.
        Part(part)
            ?.SetType(
                (EChattingType?)ChatInfo?.nGainType
                    is EChattingType.GuildGetUnit
                        or EChattingType.GuildGetOrb
                        or EChattingType.GuildSecretStageOpen
            );
        return part.Alive();
    }

    static T? Part<T>(T? part)
        where T : UIBaseCtrl
    {
        part.Alive()?.Object.SetActive(true);
        return part.Alive();
    }
}
