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
    public UIChatting_Announcement announcement;

    /// <summary>In the chat, or alone above the screen.</summary>
    EShowType showType;

    public _CHAT_INFO? ChatInfo { get; private set; }

    bool IsAlone => showType == EShowType.Instant;

    public void SetChattingText(_CHAT_INFO line, EShowType type)
    {
        ChatInfo = line;
        showType = type;
        foreach (
            var part in new UIBaseCtrl?[]
            {
                chatObject_Noraml,
                chatObject_Guild,
                chatObject_Unit,
                chatObject_Orb,
                chatObject_SecretStage,
                announcement,
            }
        )
            part.Alive()?.Object.SetActive(false);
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
                Part(announcement)?.SetText(UGameStatices.GetFilteringText(line.szMessage));
                break;
            case EChattingType.Notice:
                Tell(ServerNews.Notice(line.szMessage, IsAlone ? "\n" : " "), 6);
                break;
            case EChattingType.GuildWarNotice when IsAlone:
                Tell(ServerNews.GuildWar(line.szMessage), 3);
                break;
        }
    }

    /// <param name="seconds">Above the screen it goes after this time.</param>
    void Tell(string? news, double seconds)
    {
        if (news != null)
            Part(announcement)?.SetText(news, IsAlone ? seconds : 0);
    }

    T? Gain<T>(T part)
        where T : UIChatting_Gain
    {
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
