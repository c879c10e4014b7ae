/*
 * Lets a player choose a guild's language or its join rule, in two small windows built alike. The
 * flag given at opening sets the mode: for an existing guild the choice goes to the server, and
 * the returned guild replaces the screen's copy before the matching tab redraws; for a new one it
 * is handed to the founding tab and nothing is sent. A language is taken at the press of its
 * button, while the join rule waits for a confirming press.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Guild;

/// <summary>Chooses the language: for the founding tab, or as the guild's new one.</summary>
public sealed class GuildLanguageChangeCtrl : GuildWindowCtrl
{
    /// <summary>The first stands for any language, and for those without a button.</summary>
    static readonly Language[] languages =
    [
        Language.None,
        Language.English,
        Language.Korean,
        Language.Japanese,
        Language.SimplifiedChinese,
        Language.TraditionalChinese,
        Language.Thai,
        Language.Indonesian,
    ];

    /// <summary>In the order of the languages.</summary>
    public Button[] languageBtns;
    public SceneObject[] selectMarks;

    bool isManagementPage;

    public void OpenWindow(bool isManagement, Language language)
    {
        Open();
        isManagementPage = isManagement;
        // IndexOf gives 2 for Korean, but -1 for a language that is not listed; Max raises that to
        // 0, so the mark falls on the first button.
        ShowOnly(selectMarks, Math.Max(0, Array.IndexOf(languages, language)));
        // Zip pairs by position and stops at the shorter side, so the buttons must stand in the
        // order of the array, and a language past the last button cannot be chosen.
        foreach (var (button, offered) in languageBtns.Zip(languages))
        {
            Write(button.Below<Label>(), UGameStatices.GetLanguageName(offered));
            button.Clicked.Set(() => SetLanguage(offered));
        }
    }

    void SetLanguage(Language language)
    {
        if (isManagementPage)
            Server.Req_GuildChangeLanguage(answer => Changed(((GuildChangeLanguageRes)answer).GuildInfo), null, (byte)language);
        else
        {
            guildMainCtrl.guildCreateCtrl.SetLanguage(language);
            CloseWindow();
        }
    }

    void Changed(_GUILD guild)
    {
        guildMainCtrl.PlayerGuildInfo = guild;
        guildMainCtrl.guildInfomationCtrl.SetLanguage();
        CloseWindow();
    }
}

/// <summary>Chooses who may join: for the founding tab, or as the guild's new rule.</summary>
public sealed class GuildJoinTypeChangeCtrl : GuildWindowCtrl
{
    public Toggle autoToggle,
        manualToggle;

    bool isManagementPage;

    public void OpenWindow(bool isManagement, GuildCreateCtrl.GUILD_JOIN_TYPE joinType)
    {
        Open();
        isManagementPage = isManagement;
        (joinType == GuildCreateCtrl.GUILD_JOIN_TYPE.Auto ? autoToggle : manualToggle).Value = true;
    }

    /// <summary>
    /// Only autoToggle is read: if it is off, the rule is manual, whatever manualToggle says.
    /// </summary>
    public void OnBtnConfrim()
    {
        if (isManagementPage)
            Server.RequestGuildJoinTypeChange(
                answer => Changed(((GuildChangeJoinTypeRes)answer).GuildInfo),
                null,
                autoToggle.Value,
                guildMainCtrl.PlayerGuildInfo.GuildNo
            );
        else
        {
            guildMainCtrl.guildCreateCtrl.SetJoinType(
                autoToggle.Value ? GuildCreateCtrl.GUILD_JOIN_TYPE.Auto : GuildCreateCtrl.GUILD_JOIN_TYPE.Manual
            );
            CloseWindow();
        }
    }

    void Changed(_GUILD guild)
    {
        guildMainCtrl.PlayerGuildInfo = guild;
        guildMainCtrl.guildMemberCtrl.SetJoinType();
        CloseWindow();
    }
}
