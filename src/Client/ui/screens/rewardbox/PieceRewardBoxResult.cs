/*
 * Steps the player through the rewards of an opened chest and ends with a summary of them
 * together. OpenWindow stores the rewards, builds one hidden summary slot for each and shows the
 * first on the shared large slot. Each accepted press of OnBtnNext raises index, which decides
 * whether SetItem shows another reward, PlayResultSlotAnim reveals the summary, or the callback
 * runs and the window closes. SetItem also starts CountPieces for pieces that can be combined. The
 * slot class fills both the large display and the summary, and its IsRare result picks the light
 * and effect.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.RewardBox;

/// <summary>The open chest. It gives up its things one by one, and then shows them all together.</summary>
public sealed class PieceRewardBoxResult : UIPopupCtrl
{
    const string openAnimName = "UI_Animation_PieceRewardBoxResult (First)",
        repeatAnimName = "UI_Animation_PieceRewardBoxResult (Second)";

    /// <summary>Seconds until the pieces are counted, and for counting them.</summary>
    const float CountDelay = 0.4f,
        CountTime = 0.7f;

    /// <summary>Unseen until the clip fades them in.</summary>
    const float AlmostClear = 0.002f;

    public ClipPlayer openAnimation;
    public Widget rewardSprite,
        infoSprite;

    /// <summary>The thing that is shown now.</summary>
    public PieceRewardBoxResultSlot item;
    public SceneObject acquirePossibleRoot,
        remainCountRoot,
        basicOpenEffectRoot,
        rareOpenEffectRoot;
    public ProgressBar itemCountProgressBar;
    public Sprite progressFill,
        closeBoxSprite,
        openBoxSprite;

    /// <summary>The light out of the open chest. The rare one shines with a rare thing.</summary>
    public Sprite innerLight,
        rareInnerLight;
    public Label itemCountLabel,
        itemNameLabel,
        itemTypeLabel,
        remainCountLabel;

    /// <summary>Entry k has places for k + 1 things, named "01", "02" and so on.</summary>
    public SceneObject[] resultSlotPositionRoots;
    public SceneObject preResultSlot;
    public Color normalColor = new(252 / 255f, 210 / 255f, 84 / 255f, 1),
        acquireColor = new(140 / 255f, 1, 61 / 255f, 1);

    readonly List<PieceRewardBoxResultSlot> slotList = [];
    /// <summary>
    /// The caller's own list, not a copy, so it must keep its length and order while the window is
    /// open.
    /// </summary>
    List<_OBTAIN_ITEM> rewardInfoList = [];
    UTable_ChestInfo? chestInfoTable;
    Action? callBack;
    /// <summary>
    /// Below the reward count it is the reward on display; equal to the count it means the summary;
    /// one more closes the window.
    /// </summary>
    int index;
    /// <summary>
    /// True while the summary slots appear, so that OnBtnNext ignores presses.
    /// </summary>
    bool isPlayResultSlotAnim;

    public void OpenWindow(int itemTableID, List<_OBTAIN_ITEM> found, Action? closed)
    {
        Open();
        rewardInfoList = found;
        callBack = closed;
        index = 0;
        // Close can stop PlayResultSlotAnim before it lowers this flag. Left raised, it would
        // block every press in the next opening.
        isPlayResultSlotAnim = false;
        // Must come before MakeResultSlots and SetItem, as both pass it to MakeSlot to judge
        // rarity. Without a row nothing counts as rare.
        chestInfoTable = PieceRewardBox.ChestOf(itemTableID);

        ClearItem();
        MakeResultSlots();
        UGameStatices.SetImage(chestInfoTable?.close_resource ?? 0, closeBoxSprite);
        UGameStatices.SetImage(chestInfoTable?.open_resource ?? 0, openBoxSprite);
        SetItem();
        openAnimation.Replay(openAnimName);
        UGameStatices.Play2DSound(ESoundID.UI_Expedition_Reward);
    }

    /// <summary>A thing without a place of its own shares that of the one before.</summary>
    void MakeResultSlots()
    {
        slotList.DestroyCells();
        // Three rewards use entry 2. No rewards fall back to entry 0, and more than the largest
        // layout holds use the last entry, so the array needs at least one.
        var layout = resultSlotPositionRoots[Math.Clamp(rewardInfoList.Count, 1, resultSlotPositionRoots.Length) - 1];
        SceneObject? place = null;
        foreach (var (number, reward) in rewardInfoList.Index())
        {
            // The index counts from 0 and the names from 1. In a layout that ends at "10", rewards
            // 11 and 12 find no name and stay with "10".
            place = layout.AllBelow<Transform>().FirstOrDefault(child => child.Name == $"{number + 1:00}")?.Object ?? place;
            // Only possible at the first reward, since a place once found is kept. The summary
            // then has no slots.
            if (place == null)
                return;
            var slot = slotList.AddCell(place, preResultSlot);
            slot.MakeSlot(reward, chestInfoTable);
            slot.Object.SetActive(false);
        }
    }

    void ClearItem()
    {
        // Comes first, or a count still running would write the old reward's numbers over the
        // cleared labels.
        StopTask(nameof(CountPieces));
        item.Clear();
        // The two inner lights are not in this list: SetItem sets both each time, and during the
        // summary they stay as the last reward left them.
        foreach (
            var root in (SceneObject[])
                [
                    acquirePossibleRoot,
                    remainCountRoot,
                    basicOpenEffectRoot,
                    rareOpenEffectRoot,
                    itemCountProgressBar.Object,
                    infoSprite.Object,
                ]
        )
            root.SetActive(false);
        foreach (var label in (Label[])[itemCountLabel, itemNameLabel, itemTypeLabel])
            label.Text = "";
        itemCountProgressBar.Value = 0;
        progressFill.Color = normalColor;
        rewardSprite.Alpha = AlmostClear;
        infoSprite.Alpha = AlmostClear;
    }

    void SetItem()
    {
        if (rewardInfoList.ElementAtOrDefault(index) is not { } reward)
            return;
        var row = Tables.GetItemTable(reward.ItemId);
        var type = (eItemType)(row?.type ?? 0);
        // Must run before IsRare is read below, because MakeSlot works it out.
        item.MakeSlot(reward, chestInfoTable);
        infoSprite.Object.SetActive(true);
        itemNameLabel.Text = row?.GetItemName() ?? "";
        itemTypeLabel.Text = Tables.GetGameStringTableText(TypeText(type));
        (item.IsRare ? rareOpenEffectRoot : basicOpenEffectRoot).SetActive(true);
        innerLight.Object.SetActive(!item.IsRare);
        rareInnerLight.Object.SetActive(item.IsRare);

        // Of three rewards the first shows 2 and the second 1; at the last the counter is hidden.
        var remaining = rewardInfoList.Count - index - 1;
        remainCountLabel.Text = $"{remaining}";
        remainCountRoot.SetActive(remaining > 0);

        if (type is eItemType.DUNGEON_PIECE or eItemType.UNIT_PIECE && Tables.GetItemCombineTable(reward.ItemId) is { } whole)
            RestartTask(nameof(CountPieces), reward, whole.require_qty, type == eItemType.UNIT_PIECE);
    }

    /// <summary>
    /// The treasure arm relies on the numeric order of the enum: a type placed between RUBY and
    /// STAMINA reads as treasure unless an earlier arm takes it.
    /// </summary>
    static int TypeText(eItemType type) =>
        type switch
        {
            eItemType.TICKET => TextKey.Ticket,
            eItemType.MATERIAL => TextKey.Material,
            >= eItemType.RUBY and <= eItemType.STAMINA => TextKey.Treasure,
            eItemType.DUNGEON_PIECE => TextKey.MapPiece,
            eItemType.UNIT_PIECE => TextKey.HeroPiece,
            eItemType.COSTUME => TextKey.Costume,
            _ => 0,
        };

    /// <summary>The account holds the new pieces already. With enough of them the bar is full at once.</summary>
    IEnumerator CountPieces(_OBTAIN_ITEM reward, int need, bool isHero)
    {
        // With 30 held, 10 of them new, and 50 needed, had is 20: the bar starts at 0.4 and ends
        // at 0.6, while the label runs from 20/50 to 30/50.
        var have = Player.netPlayerData.GetCollectItemInfoCount(reward.ItemId);
        var had = have - reward.ItemQty;
        var isEnough = have >= need;
        itemCountProgressBar.Object.SetActive(true);
        itemCountProgressBar.Value = isEnough ? 1 : (float)had / need;
        progressFill.Color = isEnough ? acquireColor : normalColor;
        acquirePossibleRoot.SetActive(isEnough && isHero);
        yield return Wait.Seconds(CountDelay);

        if (!isEnough)
            UGameStatices.Play2DSound(ESoundID.UI_Enhance_02_ExpGage);
        for (var time = 0.0; time < CountTime; time += Clock.Delta)
        {
            Show(had + reward.ItemQty * (float)(time / CountTime));
            yield return null;
        }
        // The loop ends before the share reaches 1, so the exact total is written here.
        Show(have);

        void Show(float pieces)
        {
            // The cast drops the fraction, so 24.9 reads as 24 and no piece is counted early.
            itemCountLabel.Text = $"{(int)pieces:N0}/{need:N0}";
            itemCountProgressBar.Value = isEnough ? 1 : pieces / need;
        }
    }

    /// <summary>Does nothing while something appears, so that the player sees every thing.</summary>
    public void OnBtnNext()
    {
        if (!IsActivePopup() || openAnimation.IsPlaying() || isPlayResultSlotAnim)
            return;
        // With three rewards, presses 1 and 2 show the others, press 3 the summary and press 4
        // closes. With none, the first press closes.
        if (++index > rewardInfoList.Count)
        {
            // Runs before Close, which forgets the callback.
            callBack?.Invoke();
            Close();
            return;
        }
        ClearItem();
        openAnimation.Replay(repeatAnimName);
        if (index == rewardInfoList.Count)
            RestartTask(nameof(PlayResultSlotAnim));
        else
        {
            SetItem();
            UGameStatices.Play2DSound(ESoundID.UI_Expedition_Clear);
        }
    }

    IEnumerator PlayResultSlotAnim()
    {
        isPlayResultSlotAnim = true;
        yield return Wait.Seconds(0.15);
        // Loops over a copy because the task pauses between slots, and a list changed meanwhile
        // would make the loop throw.
        foreach (var slot in slotList.ToList())
        {
            slot.Object.SetActive(true);
            UGameStatices.Play2DSound(ESoundID.UI_Gatcha_Card);
            yield return Wait.Seconds(0.1);
        }
        isPlayResultSlotAnim = false;
    }

    /// <summary>The back key acts as the next button.</summary>
    public override void CloseWindow() => OnBtnNext();

    /// <summary>
    /// Closes at once without calling the callback. It needs the base CloseWindow, since the
    /// override here leads back to OnBtnNext.
    /// </summary>
    public void Close()
    {
        StopTask(nameof(PlayResultSlotAnim));
        slotList.DestroyCells();
        callBack = null;
        base.CloseWindow();
    }
}

/// <summary>One thing out of a chest: money or material, pieces of a hero, or a costume.</summary>
public sealed class PieceRewardBoxResultSlot : UIBaseCtrl
{
    public SceneObject rareEffectRoot,
        wealthRoot,
        unitRoot,
        pieceIconRoot;
    public Sprite wealthSprite,
        unitGradeSprite;
    public TextureWidget unitTexture;
    public Label wealthCountLabel,
        pieceCountLabel;

    /// <summary>Of the chest's lucky grade or better.</summary>
    public bool IsRare { get; private set; }

    /// <summary>
    /// Leaves IsRare and the label texts alone; MakeSlot sets IsRare anew, and the hidden roots
    /// cover the rest.
    /// </summary>
    public void Clear()
    {
        foreach (var root in (SceneObject[])[rareEffectRoot, wealthRoot, unitRoot, pieceIconRoot])
            root.SetActive(false);
        unitTexture.Picture = null;
    }

    public void MakeSlot(_OBTAIN_ITEM reward, UTable_ChestInfo? chest)
    {
        Clear();
        // Takes the first row with this item id, whichever chest it belongs to; an item without a
        // row has grade 0.
        var grade = Tables.GetChestItemTableList().Find(row => row.item_id == reward.ItemId)?.item_grade ?? 0;
        // With lucky grade 3, grades 3 and 4 are rare and 2 is not. A lucky grade of 0 turns
        // rarity off; otherwise even grade 0 would pass.
        IsRare = chest is { lucky_grade: not 0 } && grade >= chest.lucky_grade;
        rareEffectRoot.SetActive(IsRare);
        if (Tables.GetItemTable(reward.ItemId) is not { } item)
            return;

        var count = $"x{reward.ItemQty:N0}";
        var type = (eItemType)item.type;
        // Also a numeric range of the enum. A type that neither branch takes leaves the slot
        // without picture or count.
        if (type is >= eItemType.TICKET and <= eItemType.DUNGEON_PIECE)
        {
            item.SetItemIcon(wealthSprite);
            wealthCountLabel.Text = count;
            wealthRoot.SetActive(true);
        }
        else if (type is eItemType.UNIT_PIECE or eItemType.COSTUME)
        {
            unitTexture.Picture = Tables.GetGameImgTable(item.icon_id)?.GetImgTexture();
            UGameStatices.SetUnitGradeNormal(grade, unitGradeSprite, GRADE_WIDTH_TYPE.Big);
            // A costume shows no count, so the text is emptied and the piece icon stays hidden.
            pieceCountLabel.Text = type == eItemType.UNIT_PIECE ? count : "";
            pieceIconRoot.SetActive(type == eItemType.UNIT_PIECE);
            unitRoot.SetActive(true);
        }
    }
}
