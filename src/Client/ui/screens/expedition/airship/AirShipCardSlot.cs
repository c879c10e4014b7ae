/*
 * Shows the airship's voyages: a card cell with texts, reward range, duration and a dial, and the
 * small previews of the kinds of card that a voyage can bring. A cell looks up its voyage by the
 * server card's id and keeps the row in ExpeditionAirshipTable. MakeAll takes such a row and fills
 * a grid with one preview for each info row that names the voyage.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>A voyage that the airship can make: how long it takes and what it finds.</summary>
public sealed class AirShipCardSlot : ExpeditionSlotBase
{
    /// <summary>
    /// Twelve hours share the 360 degrees of a dial, which makes 30 for each, and the angle falls
    /// as the hours grow.
    /// </summary>
    const int DegreesAnHour = -30;

    public Label nameLabel,
        noteLabel,
        rewardMinLabel,
        rewardMaxLabel,
        rewardCountLabel,
        timeLabel;
    public Button selectBtn;

    /// <summary>The hour hand of the dial.</summary>
    public SceneObject hourObj;

    public UTable_ExpeditionAirShipAdventure? ExpeditionAirshipTable { get; private set; }

    /// <summary>
    /// The data must be an _EXPEDITION_CARD. The card is kept even if the table has no voyage for
    /// it, but the labels then stay as they were.
    /// </summary>
    public override void MakeSlot(object data)
    {
        var card = ServerCardData = (_EXPEDITION_CARD)data;
        ExpeditionAirshipTable = Tables.GetExpeditionAirShipAdventureTable(card.CardId);
        if (ExpeditionAirshipTable is not { } voyage)
            return;
        // The number of rewards is in a table of its own, and a card without a row there shows 0.
        var count = Tables.GetExpeditionAirShipCountTableList().Find(row => row.card_id == card.CardId);
        nameLabel.Text = Say(voyage.name_ui_string);
        noteLabel.Text = Say(voyage.note_ui_string);
        rewardCountLabel.Text = Say(TextKey.Expedition_Airship_RewardCountSingle, count?.finish_reward_count ?? 0);
        rewardMinLabel.Text = $"x{voyage.preview_card_min} ~";
        rewardMaxLabel.Text = $"x{voyage.preview_card_max} {Say(TextKey.Expedition_Card_Reward_Count)}";
        var isShortened = card.GuildBonusType == eGuildBonus.DECREASE_EXPEDITION_AIRSHIP;
        var time = MakeTimeStrFromSeconds(ExpeditionRules.VoyageSeconds(voyage, card), false, true, isShortened, false);
        timeLabel.Text = time.Trim() + Say(TextKey.Expedition_Search);
        // The hand goes by the row's own time, while the label uses VoyageSeconds, which also
        // takes the card into account. The time is cut to whole hours: 5400 seconds are 1.5 hours,
        // so the hand stands at 1, or -30 degrees.
        hourObj.Transform.LocalAngles = new Vector3(
            0,
            0,
            DegreesAnHour * (int)TimeSpan.FromSeconds(voyage.finish_time_sec).TotalHours
        );
    }
}

/// <summary>A kind of card that a voyage can bring.</summary>
public sealed class AreaPreviewSlot : UIBaseCtrl
{
    public Label titleLabel,
        gradeMinCountLabel,
        gradeMaxCountLabel;
    public Sprite iconSprite;
    public ToolTipSender tooltipSender;

    /// <summary>Fills a grid anew with the previews of a voyage.</summary>
    public static void MakeAll(
        List<AreaPreviewSlot> cells,
        Grid grid,
        SceneObject template,
        UTable_ExpeditionAirShipAdventure? voyage
    )
    {
        // The old cells go before the null check, so that without a voyage the grid ends up empty.
        cells.DestroyCells();
        if (voyage == null)
            return;
        foreach (var info in Tables.GetExpeditionAirshipInfoTableList().Where(info => info.airship_id == voyage.id))
            cells.AddCell(grid.Object, template).MakeSlot(voyage, info);
        // Laid out once, after the last cell is added. The scroll view, if the grid has one above
        // it, then returns to its start.
        grid.Reposition();
        grid.Above<ScrollView>()?.ResetPosition();
    }

    public void MakeSlot(UTable_ExpeditionAirShipAdventure voyage, UTable_ExpeditionAirshipInfo info)
    {
        titleLabel.Text = Say(info.reward_card_string);
        Tables.GetGameImgTable(info.reward_card_icon)?.SettingSpriteImg(iconSprite);
        // The range belongs to the voyage and not to the kind of card, so all previews of one
        // voyage show the same numbers.
        gradeMinCountLabel.Text = $"x{voyage.preview_card_min} ~";
        gradeMaxCountLabel.Text = $"x{voyage.preview_card_max}";
        tooltipSender.toolTipID = info.Tooltip_id;
        tooltipSender.toolTipBtn.Clicked.Set(tooltipSender.OnBtnToolTip);
    }
}
