/*
 * Fills the editor's two pages and lets the player change the order on them. The first page places
 * the heroes by whose skill comes first, the second places single skills; both read and write
 * editedTacticsData, so a change reaches the server only when the editor saves. BindPages connects
 * the buttons, and MakeBasicAI and MakeSkillSequence draw the pages from the data. In edit mode a
 * first click is kept in firstPick and a second one leads Pick to swap two entries in the data,
 * after which the page is drawn again.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The two pages. While their order is edited, two picked cards change places.</summary>
public sealed partial class TacticsSettingPopupCtrl
{
    const int ShortestWait = 1,
        LongestWait = 5;

    /// <summary>By <see cref="SkillSequenceApplyType"/>.</summary>
    static readonly int[] applyTypeTexts =
    [
        TextKey.Tactics_SkillSequence_Desc1,
        TextKey.Tactics_SkillSequence_Desc2,
        TextKey.Tactics_SkillSequence_Desc4,
    ];

    /// <summary>In the order of their skills, then the tag hero.</summary>
    public TacticsUnitInfo[] unitInfos;
    public Label remainTimeLabel;

    public TacticsSequenceSlot[] sequenceSlots;
    public Toggle[] applyTypeToggles;
    public Label applyTypeDescLabel;

    bool isEnableSequnceEdit;
    /// <summary>
    /// Null while no card is held. ShowEditMode clears it, so a pick can't outlast its mode or
    /// page.
    /// </summary>
    TacticsCard? firstPick;

    /// <summary>
    /// The cards of the current page only. Take leaves out the tag hero's card at index 3.
    /// </summary>
    IEnumerable<TacticsCard> OrderedCards => IsBasicAI ? unitInfos.Take(OrderedHeroes) : sequenceSlots;

    /// <summary>Seconds between two skills, one more or less.</summary>
    public static int Stepped(int seconds, int step) => Math.Clamp(seconds + step, ShortestWait, LongestWait);

    public static string WaitText(int seconds) => $"{seconds}{Text(TextKey.Tactics_RemainTime_Type_Sec)}";

    UNetworkUnitData? HeroAt(ETeamSlotType slot) => Account.FindUnitData(teamData[slot]);

    void BindPages()
    {
        foreach (var card in unitInfos)
        {
            card.selectBtn.Clicked.Set(() => OnSelectEditUnitInfo(card));
            card.customAIBtn.Clicked.Set(() => OnCustomSetting(card));
            card.LookedAt = SetDisableEditSequence;
        }
        // The popup changes the same basicAIData that the cards show, so they are drawn again
        // after it saves.
        customAIPopup.Saved = MakeBasicAI;
        foreach (var entry in sequenceSlots)
        {
            entry.selectBtn.Clicked.Set(() => OnSelectEditSequenceSlot(entry));
            entry.disableBtn.Clicked.Set(() => OnDeactivateEditSequenceSlot(entry));
        }
        Bind(applyTypeToggles, OnChangeSkillSequenceApplyType);
    }

    // --- editing an order ---

    public void OnEditSequence()
    {
        isEnableSequnceEdit = !isEnableSequnceEdit;
        ShowEditMode();
    }

    public void SetDisableEditSequence()
    {
        isEnableSequnceEdit = false;
        ShowEditMode();
    }

    void ShowEditMode()
    {
        var edit = IsBasicAI ? TextKey.Tactics_Edit_UnitSequence : TextKey.Tactics_Edit_SkillSequence;
        editSequenceLabel.Text = Text(isEnableSequnceEdit ? TextKey.Complete : edit);
        foreach (var card in OrderedCards)
            card.SetEditable(isEnableSequnceEdit);
        SetFirstPick(null);
    }

    void SetFirstPick(TacticsCard? picked)
    {
        firstPick = picked;
        foreach (var card in OrderedCards)
            card.ShowPick(picked);
    }

    /// <summary>
    /// The first click holds a card and the second releases it: click A, then A again, and nothing
    /// moves; click A, then B, and they are swapped. The pick is cleared before the swap, and the
    /// effects play after it, when both places show their new contents.
    /// </summary>
    void Pick<T>(T card, Action<T, T> swap)
        where T : TacticsCard
    {
        var first = firstPick as T;
        SetFirstPick(first == null ? card : null);
        if (first == null || first == card)
            return;
        swap(first, card);
        first.selectCompleteEffect.Replay();
        card.selectCompleteEffect.Replay();
    }

    // --- whose skill comes first ---

    void MakeBasicAI()
    {
        var basic = editedTacticsData.basicAIData;
        remainTimeLabel.Text = WaitText(basic.skillRemainTime);
        // The array gives each hero's place: with 2, 0, 1 the leader goes on the third card and
        // the next two on the first and second. Each place must occur exactly once, or a card
        // keeps its old contents.
        for (var slot = ETeamSlotType.TeamSlot_Leader; (int)slot < OrderedHeroes; slot++)
            MakeCard(basic.unitCollectSkillPriorityIndex[(int)slot], slot);
        MakeCard(OrderedHeroes, ETeamSlotType.TeamSlot_TagForLeader);

        void MakeCard(int place, ETeamSlotType slot) =>
            unitInfos[place]
                .MakeContents(place, slot, HeroAt(slot), basic.GetUnitSkillUseControlData(slot) is { IsUsingAnything: true });
    }

    public void OnSkillRemainTimeUp() => ChangeRemainTime(1);

    public void OnSkillRemainTimeDown() => ChangeRemainTime(-1);

    void ChangeRemainTime(int step)
    {
        SetDisableEditSequence();
        var basic = editedTacticsData.basicAIData;
        basic.skillRemainTime = Stepped(basic.skillRemainTime, step);
        remainTimeLabel.Text = WaitText(basic.skillRemainTime);
    }

    void OnCustomSetting(TacticsUnitInfo card)
    {
        SetDisableEditSequence();
        // The popup gets the edited copy, so what it saves still needs the editor's own save to
        // reach the server.
        customAIPopup.OpenWindow(card.TeamSlotType, card.UnitData, editedTacticsData);
    }

    void OnSelectEditUnitInfo(TacticsUnitInfo card) => Pick(card, SwapHeroes);

    void SwapHeroes(TacticsUnitInfo one, TacticsUnitInfo other)
    {
        // The cards still hold the old places, so no temporary is needed: heroes at 0 and 2 end at
        // 2 and 0. MakeBasicAI then refreshes the cards.
        var places = editedTacticsData.basicAIData.unitCollectSkillPriorityIndex;
        places[(int)one.TeamSlotType] = other.SlotIndex;
        places[(int)other.TeamSlotType] = one.SlotIndex;
        MakeBasicAI();
    }

    // --- the order of skills ---

    void MakeSkillSequence()
    {
        var sequence = editedTacticsData.skillSequenceData;
        // Goes by hero and skill and asks for the place of each; a negative answer means no place,
        // and no card is filled.
        for (var slot = ETeamSlotType.TeamSlot_Leader; (int)slot < OrderedHeroes; slot++)
            foreach (var skill in (ESkillEnumType[])[ESkillEnumType.Main, ESkillEnumType.Sub])
                if (sequence.GetSequenceIndex(slot, skill) is >= 0 and var place)
                    sequenceSlots[place].MakeContent(place, slot, skill, HeroAt(slot), sequence.sequenceList[place]);
    }

    void OnChangeSkillSequenceApplyType(int type)
    {
        SetDisableEditSequence();
        // The toggle's index serves as enum value and as index into applyTypeTexts, so the three
        // must keep one order.
        editedTacticsData.skillSequenceData.applyType = (SkillSequenceApplyType)type;
        applyTypeDescLabel.Text = Text(applyTypeTexts[type]);
    }

    void OnSelectEditSequenceSlot(TacticsSequenceSlot entry)
    {
        // A click switches a disabled step on, unless a card is already held; then it is the
        // second half of a swap.
        if (firstPick == null && !entry.SeqParam.isEnable)
            entry.OnSetActive(true);
        else
            Pick(entry, SwapSkills);
    }

    void OnDeactivateEditSequenceSlot(TacticsSequenceSlot entry)
    {
        if (firstPick == null)
            entry.OnSetActive(false);
        else
            Pick(entry, SwapSkills);
    }

    void SwapSkills(TacticsSequenceSlot one, TacticsSequenceSlot other)
    {
        var steps = editedTacticsData.skillSequenceData.sequenceList;
        // Whole steps change places, so isEnable travels with its skill.
        steps[one.SequenceIndex] = other.SeqParam;
        steps[other.SequenceIndex] = one.SeqParam;
        MakeSkillSequence();
    }
}
