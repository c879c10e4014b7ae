/*
 * Opens the popups of the guild's screen from one place. A caller names a popup by OPEN_POPUP_TYPE
 * and passes loose values, which OpenPopup casts to the arguments of that popup's OpenWindow. Two
 * things travel outside those values and are kept here until they are replaced: the style for the
 * title popups and the grid for sorting, so AddOpenParameter and AddSortGrid have to be called
 * before the popup that needs them is opened. GuildWindowCtrl is the popups' base and leads back
 * here through the main screen, so that one popup can open the next.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Guild;

/// <summary>All popups of the guild's screen.</summary>
public sealed class GuildPopupCtrl : UIBaseCtrl
{
    /// <summary>
    /// Each value has its own case in OpenPopup. The switch has no default, so a new value without
    /// a case would open nothing and report nothing.
    /// </summary>
    public enum OPEN_POPUP_TYPE
    {
        GuildMarkChange,
        GuildNameDuplicateCheck,
        GuildLanguageChange,
        GuildJoinTypeChange,
        GuildInfomation,
        GuildCreateDone,
        GuildDropOut,
        GuildExileConfirm,
        GuildExileAfter,
        GuildMemberTitleAdmin,
        GuildMemberTitleConfirm,
        GuildMemberTitleAfter,
        GuildStoreProductPurchaseConfirm,
        GuildStoreGuildNameChangeCheck,
        GuildQuestResult,
        GuildDominionResult,
        GuildDominionSeasonResult,
        MemberSort,
    }

    public GuildMarkChangeCtrl guildMarkChangeCtrl;
    public GuildDuplicateCheckCtrl guildNameDuplicateCheckCtrl;
    public GuildLanguageChangeCtrl guildLanguageChangeCtrl;
    public GuildJoinTypeChangeCtrl guildJoinTypeChangeCtrl;
    /// <summary>
    /// Written with its namespace because the screen's information tab, in GuildMainComponent, has
    /// the same class name.
    /// </summary>
    public GuildPopupComponent.GuildInfomationCtrl guildInfomationCtrl;
    public GuildCreateDoneCtrl guildCreateDoneCtrl;
    public GuildDropOutCtrl guildDropOutCtrl;
    public GuildMemberExileConfirmCtrl guildMemberExileConfirmCtrl;
    public GuildMemberExileAfterCtrl guildMemberExileAfterCtrl;
    public GuildMemberAdministrationCtrl guildMemberTitleAdminCtrl;
    public GuildMemberTitleConfirmCtrl guildMemberTitleConfirmCtrl;
    public GuildMemberTitleAfterCtrl guildMemberTitleAfterCtrl;
    public GuildProductPurchaseConfirmCtrl guildProductPurchaseConfirmCtrl;
    public GuildProductGuildNameChangeCtrl guildProductGuildNameChangeCtrl;
    public GuildQuestResultCtrl guildQuestResultCtrl;
    public GuildDominionResultCtrl guildDominionResultCtrl;
    public GuildDominionSeasonResultCtrl guildDominionSeasonResultCtrl;
    public GuildMemberSortCtrl guildMemberSortCtrl;

    /// <summary>The change of position that the two title popups are about.</summary>
    public GuildMemberTitleConfirmCtrl.STYLE_TYPE styleType { get; private set; }

    /// <summary>The grid that the sort popup reorders.</summary>
    public Grid? sortGrid { get; private set; }

    /// <summary>
    /// Call it before opening either title popup. The style isn't reset afterwards, so a caller
    /// that leaves this out gets the one set last, or the enum's zero value if none was set.
    /// </summary>
    public void AddOpenParameter(GuildMemberTitleConfirmCtrl.STYLE_TYPE style) => styleType = style;

    /// <summary>
    /// OpenPopup doesn't pass the grid on; it is there to be read from sortGrid, which is null
    /// until this has been called.
    /// </summary>
    public void AddSortGrid(Grid grid) => sortGrid = grid;

    /// <param name="values">The arguments of the popup's OpenWindow.</param>
    public void OpenPopup(OPEN_POPUP_TYPE type, params object?[] values)
    {
        // The compiler can't check the values against the popup, so their number, order and types
        // must match the case. To change the arguments of an OpenWindow, change its case and the
        // callers of that type together.
        switch (type)
        {
            case OPEN_POPUP_TYPE.GuildMarkChange:
                // For example, the values true, 3, 0, 2 arrive as a bool and three ints in just
                // this order; two ints exchanged by mistake would go unnoticed.
                guildMarkChangeCtrl.OpenWindow(At<bool>(0), At<int>(1), At<int>(2), At<int>(3));
                break;
            case OPEN_POPUP_TYPE.GuildNameDuplicateCheck:
                guildNameDuplicateCheckCtrl.OpenWindow(At<string>(0));
                break;
            case OPEN_POPUP_TYPE.GuildLanguageChange:
                guildLanguageChangeCtrl.OpenWindow(At<bool>(0), At<Language>(1));
                break;
            case OPEN_POPUP_TYPE.GuildJoinTypeChange:
                guildJoinTypeChangeCtrl.OpenWindow(At<bool>(0), At<GuildCreateCtrl.GUILD_JOIN_TYPE>(1));
                break;
            case OPEN_POPUP_TYPE.GuildInfomation:
                guildInfomationCtrl.OpenWindow(At<_GUILD>(0));
                break;
            case OPEN_POPUP_TYPE.GuildCreateDone:
                guildCreateDoneCtrl.OpenWindow(At<_GUILD>(0));
                break;
            case OPEN_POPUP_TYPE.GuildDropOut:
                guildDropOutCtrl.OpenWindow(At<_GUILD>(0));
                break;
            case OPEN_POPUP_TYPE.GuildExileConfirm:
                guildMemberExileConfirmCtrl.OpenWindow(At<GuildSlotBase>(0));
                break;
            case OPEN_POPUP_TYPE.GuildExileAfter:
                guildMemberExileAfterCtrl.OpenWindow(At<GuildSlotBase>(0));
                break;
            case OPEN_POPUP_TYPE.GuildMemberTitleAdmin:
                guildMemberTitleAdminCtrl.OpenWindow(At<GuildSlotBase>(0));
                break;
            case OPEN_POPUP_TYPE.GuildMemberTitleConfirm:
                // The style comes from AddOpenParameter, not from the values; a style passed as a
                // second value would be ignored.
                guildMemberTitleConfirmCtrl.OpenWindow(At<GuildSlotBase>(0), styleType);
                break;
            case OPEN_POPUP_TYPE.GuildMemberTitleAfter:
                // Gets the same style as the confirmation before it, as long as nobody has called
                // AddOpenParameter in between.
                guildMemberTitleAfterCtrl.OpenWindow(At<GuildSlotBase>(0), styleType);
                break;
            case OPEN_POPUP_TYPE.GuildStoreProductPurchaseConfirm:
                guildProductPurchaseConfirmCtrl.OpenWindow(At<GuildStoreSlotBase>(0));
                break;
            case OPEN_POPUP_TYPE.GuildStoreGuildNameChangeCheck:
                guildProductGuildNameChangeCtrl.OpenWindow(At<GuildStoreSlotBase>(0));
                break;
            case OPEN_POPUP_TYPE.GuildQuestResult:
                guildQuestResultCtrl.OpenWindow(At<GuildAchieveSlotSpec>(0));
                break;
            case OPEN_POPUP_TYPE.GuildDominionResult:
                guildDominionResultCtrl.OpenWindow();
                break;
            case OPEN_POPUP_TYPE.GuildDominionSeasonResult:
                guildDominionSeasonResultCtrl.OpenWindow();
                break;
            case OPEN_POPUP_TYPE.MemberSort:
                // The second value may be left out. Because of "as", a value that isn't an Action
                // also arrives as null instead of throwing.
                guildMemberSortCtrl.OpenWindow(At<List<GuildSlotBase>>(0), values.ElementAtOrDefault(1) as Action);
                break;
        }

        // Throws if the value is missing or of another type. Unboxing doesn't convert, so a long
        // given for an int fails as well. Null passes for a class but throws for a bool, int or
        // enum.
        T At<T>(int index) => (T)values[index]!;
    }
}

/// <summary>A popup of the guild's screen.</summary>
public abstract class GuildWindowCtrl : UIPopupCtrl
{
    /// <summary>
    /// Has to be set on each popup, since both methods below reach the other popups and the member
    /// tab through it.
    /// </summary>
    public GuildMainCtrl guildMainCtrl;

    /// <summary>
    /// Doesn't close the popup that calls it; one that should give way to the next must close
    /// itself.
    /// </summary>
    protected void OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE type, params object?[] values) =>
        guildMainCtrl.guildPopupCtrl.OpenPopup(type, values);

    /// <summary>After a refusal about a member, who may have left the guild meanwhile.</summary>
    protected void CloseAndReloadMembers()
    {
        // The refresh goes straight to the member tab, without asking which tab is in view.
        CloseWindow();
        guildMainCtrl.guildMemberCtrl.RefreshContent();
    }
}
