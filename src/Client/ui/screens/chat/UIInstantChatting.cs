using System.Collections;
using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Chat;

/// <summary>The newest line of the public chat, for a moment above the screen.</summary>
public sealed class UIInstantChatting : Component
{
    const double Const_ShowTime = 6;

    static UIInstantChatting? current;

    public SceneObject chatObject;
    public UIChattingTypeText chattinTypeText;

    /// <summary>Of the bar that came last. When a story's has gone, the one above the menus speaks again.</summary>
    public static UIInstantChatting? instance => current.Alive() ?? (current = World.Find<UIInstantChatting>());

    public override void OnCreated()
    {
        current = this;
        DisableText();
    }

    public void SetInstantMessage(_CHAT_INFO line)
    {
        if ((EChattingType)line.nGainType == EChattingType.None || !Object.ActiveInHierarchy || UIChattingManager.IsAtWar)
            return;
        GuildDominionInstanceChatting.instance?.DisableText();
        if (UIChattingManager.instance is { IsOpen: true })
        {
            // The window covers this line and shows it already, all but the war's news.
            if ((EChattingType)line.nGainType == EChattingType.GuildWarNotice)
                UISystemDialog.ShowSlideMessage(UIChatting_GuildWarMsg.NewsOf(line.szMessage) ?? "");
            return;
        }
        chatObject.SetActive(true);
        chattinTypeText.SetChattingText(line, UIChattingTypeText.EShowType.Instant);
        RestartTask(nameof(Cor_CheckShowTime));
    }

    IEnumerator Cor_CheckShowTime()
    {
        // The war's news go earlier, and must not leave their band behind.
        var end = Clock.SinceStart + Const_ShowTime;
        yield return Wait.Until(() => Clock.SinceStart >= end || !chattinTypeText.IsShown);
        DisableText();
    }

    public void DisableText() => chatObject.SetActive(false);
}

/// <summary>On the territory war's field: the guild's newest line, until the next one.</summary>
public sealed class GuildDominionInstanceChatting : Component
{
    static GuildDominionInstanceChatting? current;

    public GuildArticleSlotSpec? articleSlot;

    public static GuildDominionInstanceChatting? instance => current.Alive();

    public override void OnCreated()
    {
        current = this;
        DisableText();
    }

    public override void OnDisabled() => DisableText();

    public void SetInstantMessage(_GUILD_CHAT_INFO line)
    {
        if (!UIChattingManager.IsAtWar || !articleSlot.Lives())
            return;
        UIInstantChatting.instance?.DisableText();
        articleSlot.Object.SetActive(true);
        articleSlot.MakeArticleForInstanceLine(line.Message);
    }

    public void DisableText() => articleSlot.Alive()?.Object.SetActive(false);
}
