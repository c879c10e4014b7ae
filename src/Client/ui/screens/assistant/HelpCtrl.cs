/*
 * Leads from the assistant to the help pages about the screen below it, and shows a short tip
 * about that screen. Init connects both buttons to the same handler and fills the slot, so it must
 * run before either is of use. The help category and the tip's topic are each derived from the
 * screen below at the moment they are needed.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant;

/// <summary>The assistant's link to the help pages about the screen below.</summary>
public sealed class HelpCtrl : UIBaseCtrl
{
    public AssistantWindow window;
    public HelpSlot helpSlot;
    public Button helpBtn;

    /// <summary>
    /// Several screens may share a category, and a screen without one gives None, with which the
    /// help still opens.
    /// </summary>
    public static HELP_CATEGORY CategoryOf(SceneName screen) =>
        screen switch
        {
            SceneName.HeroInfomation or SceneName.HeroManagement1 => HELP_CATEGORY.Unit,
            SceneName.HeroUpgrade => HELP_CATEGORY.UnitBuildUp,
            SceneName.HeroUltimate => HELP_CATEGORY.UnitAwakening,
            SceneName.HeroClassup => HELP_CATEGORY.UnitClassUp,
            SceneName.TitleBook => HELP_CATEGORY.Title,
            SceneName.HeroSkillLevelup => HELP_CATEGORY.SkillLevelUp,
            SceneName.HeroOrb => HELP_CATEGORY.EquipItem,
            SceneName.Expedition => HELP_CATEGORY.Expedition,
            SceneName.PVPInterMission => HELP_CATEGORY.PVP,
            SceneName.WorldMap => HELP_CATEGORY.WorldMap,
            SceneName.InfinityTowerInterMission => HELP_CATEGORY.InfinityTower,
            SceneName.Buddy => HELP_CATEGORY.Buddy,
            SceneName.Guild => HELP_CATEGORY.Guild,
            _ => HELP_CATEGORY.None,
        };

    public void Init()
    {
        helpBtn.Clicked.Set(OnBtnLinkHelp);
        helpSlot.selectBtn.Clicked.Set(OnBtnLinkHelp);
        helpSlot.MakeSlot();
    }

    public void OnBtnLinkHelp()
    {
        if (window.IsHeldByTutorial)
            return;
        // With the help already below, leaving for it would make it its own way back, so the
        // assistant just closes.
        if (AssistantWindow.Below == SceneName.Help)
        {
            window.OnBtnCloseWindow();
            return;
        }
        // Must be read before leaving: afterwards the screen below is the help itself, whose
        // category is None.
        Player.selectHelpCategory = CategoryOf(AssistantWindow.Below);
        window.LeaveFor(SceneName.Help);
    }
}

/// <summary>The assistant's tip about the screen below.</summary>
public sealed class HelpSlot : UIBaseCtrl
{
    public Button selectBtn;
    public Sprite iconSprite;
    public Label descLabel;

    public void MakeSlot()
    {
        var helpList = Tables.GetRiruVivTableList();
        var topic = Topic();
        // A screen without a tip of its own gets the table's first row; only an empty table leaves
        // the slot untouched.
        if ((helpList.Find(row => row.operator_short_cut_detail_name == topic) ?? helpList.FirstOrDefault()) is not { } tip)
            return;
        if (tip.operator_icon_id != 0)
            Tables.GetGameImgTable(tip.operator_icon_id)?.SettingSpriteImg(iconSprite);
        if (tip.operator_string_id != 0)
            descLabel.Text = Tables.GetGameStringTableText(tip.operator_string_id);
    }

    /// <summary>
    /// The result must equal a row's operator_short_cut_detail_name. Most screens go by their enum
    /// name, so renaming a member of SceneName would lose its tip. Two screens have a second topic:
    /// HeroOrb gives "HeroEmblem" while emblems are chosen, and "HeroOrb" otherwise.
    /// </summary>
    static string Topic() =>
        AssistantWindow.Below switch
        {
            SceneName.HeroOrb when GetLobbyMenuData().CurrentEquipType == EEquipItemType.Emblem => "HeroEmblem",
            SceneName.WorldMap when WorldMap.MapParts.Map.currentWorldType == EAdventureType.ReverseMode => "ReverseWorld",
            var screen => $"{screen}",
        };
}
