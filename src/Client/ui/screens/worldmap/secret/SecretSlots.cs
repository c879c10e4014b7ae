/*
 * Fills the cards and rows that show open secret stages. A category card takes an FSecretMap
 * record, shows its owner, boss and pieces, and runs the countdown inherited from GroupCategory
 * until the record's closing time. Stage rows come in two forms: SecretSlot is handed its record
 * after it is filled, while the folded child row looks it up through its parent card. Both need
 * the record because the stamina cost depends on whose door it is.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.WorldMap;

/// <summary>An open secret stage: who opened it, its boss, and the pieces of that hero. It hides itself when its time is over.</summary>
public class SecretCategorySlot : GroupCategory
{
    public Label summonNameLabel,
        pieceCountLabel;
    public Sprite mySprite,
        friendRankSprite;
    public SceneObject guildMark;

    public FSecretMap StageData { get; private set; } = null!;

    /// <summary>
    /// Called after the card has hidden itself, so the listener must not count on the card being
    /// active.
    /// </summary>
    public Action? TimedOut { get; set; }

    protected override double? SecondsLeft => SecondsLeftOf(StageData);

    /// <summary>
    /// Zero or less means closed; the countdown and the list's test for live doors both rely on
    /// this.
    /// </summary>
    public static double SecondsLeftOf(FSecretMap door) =>
        (Player.GetServerUtcTimeToNow(door.closeTime) - Player.GetNowTime()).TotalSeconds;

    protected override void OnTimeOut()
    {
        Object.SetActive(false);
        TimedOut?.Invoke();
    }

    /// <param name="inParam">The open stage's record.</param>
    public override void MakeSlot(object? inParam = null)
    {
        // The record must be stored before Show, because Show can start the countdown, which reads
        // the closing time from it.
        StageData = (FSecretMap)inParam!;
        Show(StageData.stageGroupID);
        var isOfGuild = StageData.ownerType == eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_GUILD;
        var isOfPlayer = StageData.ownerType == eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_USER;
        summonNameLabel.Text = $"{Text(TextKey.Summoner)} : {StageData.openUserName}";
        if (isOfGuild)
            summonNameLabel.Text += $" {Text(TextKey.Str_Chat_GuildType)}";
        guildMark.SetActive(isOfGuild);
        mySprite.Object.SetActive(isOfPlayer && !StageData.isFriendStage);
        // The country takes the place of the other owner marks when neither a player nor a guild
        // opened the stage.
        countrySprite.Object.SetActive(!isOfPlayer && !isOfGuild);
        unitNameLabel.Text = Boss?.GetUnitName() ?? "";
        SetFriendRank();
        SetPieceCount();
    }

    void SetFriendRank()
    {
        // Rank stays null when the stage is not a friend's, the opener is no longer found among
        // the friends, or the level has no table row; the icon is then hidden.
        var friend = StageData.isFriendStage ? Player.friendDataManage.FindFriendUserNo(StageData.openUserNo) : null;
        var rank = friend == null ? null : Tables.GetFriendRankTable(friend.friendRankLevel);
        friendRankSprite.Object.SetActive(rank != null);
        UGameStatices.SetImage(rank?.grade_icon ?? 0, friendRankSprite);
    }

    void SetPieceCount()
    {
        // The group's first attribute row names the piece, and its combine row the amount needed:
        // 30 owned of 50 reads 30/50. Without a combine row the label is not written.
        var stage = Tables.GetStageAttributeTableList().Find(row => row.stage_group_id == StageGroupTable.id);
        if (Tables.GetItemCombineTable(stage?.checkitem_id ?? 0) is { } piece)
            pieceCountLabel.Text =
                $"{Text(TextKey.HaveCount)} : {Player.netPlayerData.GetCollectItemInfoCount(piece.id)}/{piece.require_qty}";
    }
}

/// <summary>A stage behind a secret door.</summary>
public sealed class SecretSlot : GroupStageRow
{
    public FSecretMap StageData { get; private set; } = null!;

    public override void MakeSlot(object? inParam = null)
    {
        // Set before the base method, so that the flag already holds while the row is being
        // filled.
        isSecretStage = true;
        base.MakeSlot(inParam);
    }

    /// <summary>Another player's door costs more.</summary>
    public void SetStamina(FSecretMap door)
    {
        // Call this after MakeSlot, which sets the stage id used here and writes the plain cost
        // into the same label.
        StageData = door;
        staminaLabel.Text = $"{UGameStatices.GetStageStaminaCount(themaGroupID, StageID, out _, door)}";
    }
}

/// <summary>A stage below a <see cref="SecretStageListInSlot"/>.</summary>
public sealed class SecretStageListInSlotChildSlot : FoldedStageRow
{
    /// <summary>
    /// Depends on parentSlot, which StageFold.Fill assigns before it calls MakeSlot; it is null
    /// under any other kind of category.
    /// </summary>
    public FSecretMap? StageData => (parentSlot as SecretCategorySlot)?.StageData;

    public override void MakeSlot(object? inParam = null)
    {
        isSecretStage = true;
        base.MakeSlot(inParam);
        staminaLabel.Text = $"{UGameStatices.GetStageStaminaCount(themaGroupID, StageID, out _, StageData)}";
    }
}

/// <summary>An open secret stage with its stages folded out below it.</summary>
public sealed class SecretStageListInSlot : SecretCategorySlot
{
    public StageFold fold;

    public override void MakeSlot(object? inParam = null)
    {
        // The base method comes first: it loads the group that fold.Fill walks through, and it
        // writes the boss name and group picture that the next two lines replace.
        base.MakeSlot(inParam);
        unitNameLabel.Text = Text(StageGroupTable.stage_ui_string);
        bgTexture.Picture = Boss?.GetUnitIconTexture();
        fold.Fill(this);
    }

    /// <summary>
    /// Show also calls this with false while the card is being made, before fold.Fill, so the fold
    /// must accept an empty list.
    /// </summary>
    public override void SetSelectMark(bool isSelect)
    {
        base.SetSelectMark(isSelect);
        fold.Unfold(isSelect);
    }
}
