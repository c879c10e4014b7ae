using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>
/// The one tooltip above all screens; any touch closes it. What it shows says the <see cref="ToolTipSender"/> that opens it.
/// </summary>
public sealed partial class ToolTipCtrl : UIBaseCtrl
{
    public enum TOOLTIP_TYPE
    {
        Fixed,
        ItemTable,
        SkillConditionExpain,
        Orb,
        Unit,
        Skill,
        LeaderSkill,
        OrbInfo,
        BoostInfo,
        GuideImgPopUpBattleType,
        GuideImgPopUpBreakPoint,
        SkillSimple,
        GuildSkillSimple,
    }

    public enum SHOW_TYPE
    {
        TitleAndDesc,
        OnlyTitle,
        SkillInfo,
        OrbInfo,
        BoostInfo,
        SkillSimple,
    }

    /// <summary>Its parent is the holder that the window goes with.</summary>
    public SceneObject root;

    /// <summary>Moved to where the tooltip belongs.</summary>
    public SceneObject positionRoot;

    /// <summary>Holds <see cref="positionRoot"/>, and follows the screen edge that the sender names.</summary>
    public SceneObject positionAdjustRoot;

    /// <summary>One for each <see cref="SHOW_TYPE"/>.</summary>
    public SceneObject[] windowRoot;

    /// <summary>In every layout that has one.</summary>
    public Label[] titleLabel;
    public Label descLabel;
    public Button closeBtn;
    public Sprite arrowSprite;

    public Sprite boostIconSprite;
    public Label boostTitleLabel,
        bosstDescLabel;

    public void OpenWindow(ToolTipSender sender)
    {
        World.Find<Lobby.HUDCtrl>()?.isActiveLobbyContent = true;
        arrowSprite.Object.SetActive(false);
        Show(sender.showType);
        if (Fill(sender))
            Arrange(sender);
    }

    /// <summary>Fits the box to its texts and places it; once more when a text has been changed.</summary>
    public void Arrange(ToolTipSender sender)
    {
        ShownBox?.Fit();
        Place(sender);
    }

    /// <summary>What the tooltip points at. The button follows its edge when the window changes shape, and the tooltip the button.</summary>
    SceneObject? pointedAt;

    public override void OnCreated() => Object.Add<AfterFit>().Fitted = () => PointAt(pointedAt);

    ToolTipBox? ShownBox => Array.Find(windowRoot, layout => layout.ActiveSelf)?.Get<ToolTipBox>();

    void Show(SHOW_TYPE? layout)
    {
        for (var i = 0; i < windowRoot.Length; i++)
            windowRoot[i].SetActive(i == (int?)layout);
    }

    /// <summary>False when there is no box to place: a guide fills the screen, and what is unknown isn't shown at all.</summary>
    bool Fill(ToolTipSender sender)
    {
        var id = sender.toolTipID;
        switch (sender.toolTipType)
        {
            case TOOLTIP_TYPE.Fixed when Tables.GetToolTipTable(id) is { } row:
                return Say(sender, row.GetTitle(), row.GetDesc());
            case TOOLTIP_TYPE.ItemTable when Tables.GetItemTable(id) is { } item:
                return Say(sender, item.GetItemName(), item.GetNoteString());
            case TOOLTIP_TYPE.SkillConditionExpain when Tables.GetConditionExpain(id) is { } condition:
                return Say(sender, condition.GetNameString(), condition.GetDescString());
            case TOOLTIP_TYPE.Orb when Tables.GetOrbTable(id) is { } orb:
                return Say(sender, orb.GetOrbName(0), "");
            case TOOLTIP_TYPE.Unit when Tables.GetUnitTable(id) is { } unit:
                return Say(sender, unit.GetUnitName(), "");
            case TOOLTIP_TYPE.LeaderSkill
                when Tables.GetPassiveSkillTable(Tables.GetRemoteStatTable(id)?.leader_skill_id ?? 0) is { } skill:
                return Say(sender, skill.GetLeaderSkillName(), skill.GetLeaderSkillDec());
            case TOOLTIP_TYPE.GuildSkillSimple when Tables.GetGuildBonusTable(id) is { } bonus:
                return Say(
                    null,
                    $"Lv.{bonus.skill_lv} {Tables.GetGameStringTableText(bonus.ui_string)}",
                    Tables.GetGameStringTableText(bonus.ui_string_note).Replace("{0}", $"{bonus.skill_value:N0}")
                );
            case TOOLTIP_TYPE.Skill:
                ShowSkill(sender.skillData.Alive());
                return true;
            case TOOLTIP_TYPE.SkillSimple:
                ShowSimpleSkill(sender.skillData.Alive());
                return true;
            case TOOLTIP_TYPE.OrbInfo:
                ShowOrb(sender.OrbServerInfo);
                return true;
            case TOOLTIP_TYPE.BoostInfo:
                ShowBoost(sender);
                return true;
            case TOOLTIP_TYPE.GuideImgPopUpBattleType:
                ShowGuide(battleTypeGuide);
                return false;
            case TOOLTIP_TYPE.GuideImgPopUpBreakPoint:
                ShowGuide(breakPointGuide);
                return false;
            default:
                OnBtnClose();
                return false;
        }
    }

    bool Say(ToolTipSender? sender, string title, string description)
    {
        if (sender?.CustomToolTipTitle is { Length: > 0 } own)
            title = own;
        foreach (var label in titleLabel)
            Write(label, title);
        Write(descLabel, description);
        return true;
    }

    /// <summary>To the place of a table row if it has one, else to that of the sender, else beside the button.</summary>
    void Place(ToolTipSender sender)
    {
        var row = sender.toolTipType switch
        {
            TOOLTIP_TYPE.Fixed => sender.toolTipID,
            TOOLTIP_TYPE.Orb or TOOLTIP_TYPE.Unit or TOOLTIP_TYPE.BoostInfo => 0,
            _ => sender.tablePositionID,
        };
        var place = Tables.GetToolTipTable(row)?.GetPosition() ?? default;
        if (place != Vector3.Zero)
            positionRoot.Transform.LocalPosition = place;
        else if (sender.originalPos != Vector3.Zero)
            positionRoot.Transform.LocalPosition = sender.originalPos;
        else
        {
            // The button has followed its edge already.
            pointedAt = sender.toolTipBtn.Object;
            PointAt(pointedAt);
            return;
        }
        FollowEdge(sender.resolutionType);
    }

    void FollowEdge(RESOLUTION_TYPE edge)
    {
        if (edge == RESOLUTION_TYPE.None)
            return;
        positionAdjustRoot.Add<UIAdjustTopAndBottomAnchor>().anchorType =
            edge == RESOLUTION_TYPE.Top ? UIAdjustTopAndBottomAnchor.EAnchor.Top : UIAdjustTopAndBottomAnchor.EAnchor.Bottom;
    }

    /// <summary>Above the button, and with its arrow on it, as far as the screen allows.</summary>
    void PointAt(SceneObject? button)
    {
        if (!button.Lives())
            return;
        // The camera of the button's page: a scene's first one may look at a place, as the lobby's does.
        var page = button.Above<UIRoot>()?.Object ?? button.Root;
        if (ShownBox?.Get<Widget>() is not { } box || page.Below<Camera>() is not { } camera)
            return;
        const float edge = 16,
            arrow = 12;
        Vector2 screen = new(Graphics.Width, Graphics.Height),
            half = box.Size / 2;
        var at = camera.WorldToScreen(button.Transform.Position);
        var target = new Vector2(at.X, at.Y) - screen / 2;
        var above = (button.Get<Widget>()?.Height ?? 0) / 2f + arrow;
        var room = Vector2.Max(Vector2.Zero, screen / 2 - half - new Vector2(edge));
        var isAbove = target.Y + above + half.Y <= room.Y;
        var middle = new Vector2(target.X, target.Y + (isAbove ? above + half.Y : -above - half.Y));
        var isBeside = MathF.Abs(middle.Y) <= room.Y;
        middle = Vector2.Clamp(middle, -room, room);
        positionRoot.Transform.LocalPosition = new Vector3(middle, 0);
        arrowSprite.Object.SetActive(isBeside);
        arrowSprite.Transform.LocalPosition = new Vector3(
            target.X - middle.X,
            isAbove ? 4 - half.Y - arrow / 2 : half.Y + arrow / 2,
            0
        );
        arrowSprite.Transform.LocalAngles = new Vector3(0, 0, isAbove ? 0 : 180);
    }

    public void OnBtnClose()
    {
        if (World.Find<Lobby.HUDCtrl>() is { } lobby)
            lobby.isActiveLobbyContent = lobby.isShowGoogleSubBtn || GetActivePopup() != null;
        // A tutorial may have waited for this. It begins on the bar, which is still there when this window is gone.
        World.Find<CommonTopMenuCtrl>()?.TutorialCheck();
        World.Destroy(root.Parent ?? Object.Root);
    }

    void ShowBoost(ToolTipSender sender)
    {
        var (icon, name, text, percent, ends) = (sender.BoostServerInfo, sender.WorldEventServerInfo) switch
        {
            ({ } boost, _) => (boost.IconID, boost.NameID, boost.StringID, boost.OptionValuePer, boost.EndDateTime),
            (_, { } happening) => (
                happening.IconID,
                happening.NameID,
                happening.StringID,
                happening.ValuePer,
                happening.EndDateTime
            ),
            _ => default,
        };
        var player = Player;
        var left = player.GetServerUtcTimeToNow(ends) - player.GetNowTime();
        Tables.GetGameImgTable(icon)?.SettingSpriteImg(boostIconSprite);
        Write(boostTitleLabel, Tables.GetGameStringTableText(name));
        Write(
            bosstDescLabel,
            Tables.GetGameStringTableText(text).Replace("{0}", $"{percent}")
                + $"\n{Tables.GetGameStringTableText(EStrID.Remain_Time_With_Colon)}{MakeTimeLeftStr(left.TotalSeconds)}"
        );
    }
}
