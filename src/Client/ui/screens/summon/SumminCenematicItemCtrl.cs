/*
 * Presents a single summoned item or orb inside the cinematic scene and offers to repeat the draw.
 * StartItemSummon starts a timed sequence: first an effect, then the panel with the reward, and
 * last the buttons' area. Everything shown comes from Player.summonCinematicResult, which must be
 * filled before the start. The buttons hand over to the cinematic, which sends the repeated draw
 * or leaves the scene.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Summon;

/// <summary>Shows a summoned orb, emblem or material in the place of the heroes' cinematic.</summary>
public sealed class SumminCenematicItemCtrl : UIBaseCtrl
{
    public enum ITEM_TYPE
    {
        Item,
        Orb,
    }

    const int AwakeningMaterial = 2;

    public SummonCinematicCtrl cinematic;
    public SceneObject root,
        itemPanelRoot,
        effectAttachPoint,
        normalEffect,
        luckyEffect,
        itemBottom;
    public SceneObject[] itemRoot;
    public Button nextSummonBtn,
        confirmBtn;
    public Sprite ItemSprite,
        orbIconSprite,
        orbCategorySprite,
        orbGradeSprite,
        nextSummonSprite;
    public Label itemNameLabel,
        itemDescLabel,
        itemAmountLabel,
        orbNameLabel,
        orbMainStatLabel,
        orbMainStatPointLabel,
        nextSummonLabel;
    public float showItemDelay = 1.5f;

    static FSummonCinemaResult summonResultData => Player.summonCinematicResult;

    public void StartItemSummon()
    {
        LiftMasks();
        root.SetActive(true);
        // Restarts the sequence under its name, so a second call begins again from the effect.
        RestartTask(nameof(StartState));
    }

    IEnumerator StartState()
    {
        // Any lucky grade other than 0 picks the lucky effect.
        UGameStatices.AddWidgetChild(effectAttachPoint, summonResultData.luckyGrade != 0 ? luckyEffect : normalEffect);
        yield return Wait.Seconds(showItemDelay);
        // The panel opens only after the delay, which leaves the effect alone on screen until
        // then.
        itemPanelRoot.SetActive(true);
        SetITem();
        UGameStatices.Play2DSound(ESoundID.OrbSummon_0);
        yield return Wait.Seconds(0.8);
        itemBottom.SetActive(true);
        SetNextSummon();
    }

    void SetITem()
    {
        // Reads only the first number of the result. A missing answer or an empty list leaves the
        // panel as it is.
        if (summonResultData.summonRes is not { ResultsNo: [var number, ..] } result)
            return;
        // The number means different things: for an item it is the id in the item table, for an
        // orb it identifies the player's own orb, whose itemTableID then leads to the table row.
        // Everything that is not an orb is treated as an item.
        var type = result.SummonCate == eSummonCate.Orb ? ITEM_TYPE.Orb : ITEM_TYPE.Item;
        ShowOnly(itemRoot, (int)type);
        if (type == ITEM_TYPE.Item && Tables.GetItemTable((int)number) is { } item)
            ShowItem(item);
        else if (
            type == ITEM_TYPE.Orb
            && Tables.GetOrbTable(Player.netPlayerData.FindOrbData(number)?.itemTableID ?? 0) is { } orb
        )
            ShowOrb(orb);
    }

    void ShowItem(UTable_Item item)
    {
        UGameStatices.SetImage(item.icon_id, ItemSprite);
        itemNameLabel.Text = item.GetItemName();
        itemDescLabel.Text = Text(item.note_ui_string);
        // Only this type gets an amount, read from the wallet with the item's id as the material.
        // Other items leave the label untouched.
        if ((int)item.type == AwakeningMaterial)
            itemAmountLabel.Text =
                $"{Text(TextKey.HaveCount)} : {Player.playerWallet.GetUltimateMaterialCount((EMaterial)item.id)}";
    }

    void ShowOrb(UTable_OrbTable orb)
    {
        orb.SetOrbAndEmblemImg(orbIconSprite, orbCategorySprite, orbGradeSprite);
        orbNameLabel.Text = orb.GetOrbName(0);
        // Picture and name are already set here, so an orb without an ability row lacks only its
        // main stat.
        if (orb.GetAbilityTable() is not { } ability)
            return;
        orbMainStatLabel.Text = Text(ability.ui_string);
        orbMainStatPointLabel.Text = $"+{ability.GetBasicValueString()}";
    }

    void SetNextSummon()
    {
        // Without a chosen slot, or when another draw cannot be paid, the method ends before it
        // shows the button.
        if (summonResultData.selectSlot is not { IsAffordableAgain: true } chosen)
            return;
        UGameStatices.SetImage(chosen.Offer.iconId, nextSummonSprite);
        nextSummonLabel.Text = $"{chosen.Offer.itemQty:N0}";
        nextSummonBtn.Object.SetActive(true);
    }

    public void OnBtnNextSummon()
    {
        // Sends the same choice again, marked as a repeat. With no slot remembered, the click has
        // no effect.
        if (summonResultData.selectSlot is { } chosen)
            cinematic.Request.Send(chosen, isRepeat: true, goBack: "");
    }

    public void OnBtnConfirm() => cinematic.Leave(SceneName.HeroSummon);

    public void DestoryRoot() => cinematic.DestroyRoot();
}
