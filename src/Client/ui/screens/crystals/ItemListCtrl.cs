/*
 * Runs the exchange of awakening materials in both directions. A tap on a slot goes through Select
 * to SetRegItem, which works out the exchange for the present mode and redraws what is needed,
 * gained and paid. The build button works it out again, checks it against the wallet and sends the
 * request. Success is logged and, after a short wait, shown in the result window. selectItem and
 * currectType are the shared state from which the display is derived, so a change to either has to
 * be followed by a redraw.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.UltimateItem;

/// <summary>The window in which awakening materials are combined into the next quality, or split into the one below.</summary>
public sealed class ItemListCtrl : UIWindowCtrl
{
    public enum TYPE
    {
        Composition,
        Decomposition,
    }

    const string ChoiceClip = "UI_Animation_Ultimate_ItemInteraction";
    /// <summary>
    /// In seconds: the time for which the start effect plays before the result is opened.
    /// </summary>
    const float TimeUntilResult = 1;

    /// <summary>Places of the two tooltips in the tooltip table.</summary>
    const int ChosenTipPlace = 2004,
        ResultTipPlace = 2005;

    /// <summary>
    /// The enum's markers are left out, so what remains are real materials in the order of their
    /// numbers. That order decides which place of itemAddRoot a material gets, and the list also
    /// serves as the filter for recipes.
    /// </summary>
    static readonly EMaterial[] materials =
    [
        .. Enum.GetValues<EMaterial>().Except([EMaterial.None, EMaterial.StartTableLag, EMaterial.Mat_Max]),
    ];

    /// <summary>So many of the chosen material become so many of the result.</summary>
    sealed record Exchange(EMaterial Result, int Used, int Gained, int Cost);

    public SceneObject preItemSlot;

    /// <summary>One place for each material.</summary>
    public SceneObject[] itemAddRoot;
    public SceneObject noItemRoot,
        toBuildUpRoot,
        buildUpItemSpriteRoot;
    public ClipPlayer regItemRoot;
    public Sprite regItemSprite,
        buildUpItemSprite;
    public Label regItemNeedCountLabel,
        decompositionCountLabel,
        buildUpBtnCostLabel,
        buildUpBtnDescLabel;
    public Label regItemNameLabel,
        buildUpItemNameLabel;
    public SceneObject buildUpDisableMark;
    public SceneObject buildUpStartEffectParent,
        buildUpStartEffect;

    /// <summary>Takes all touches while an exchange is under way.</summary>
    public SceneObject buildUpStartBG;
    public Toggle compositionToggle,
        decompositionToggle;
    public ToolTipSender regItemToolTipSender,
        resultItemToolTipSender;
    public ItemBuildUpResultCtrl itemBuildUpResultCtrl;

    readonly List<WakeUpListInSlot> itemSlotList = [];
    TYPE currectType;
    WakeUpListInSlot? selectItem;

    bool IsComposing => currectType == TYPE.Composition;
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    static int Owned(EMaterial material) => Player.playerWallet.GetUltimateMaterialCount(material);

    public override void OnStarted()
    {
        // The flag is set for as long as the window exists; OnDestroyed takes it back.
        World.Find<Lobby.HUDCtrl>()?.isActiveLobbyContent = true;
        OpenWindow();
        TutorialCheck();
    }

    public override void OnDestroyed()
    {
        World.Find<Lobby.HUDCtrl>()?.isActiveLobbyContent = false;
        base.OnDestroyed();
    }

    public void OpenWindow()
    {
        MakeItemList();
        compositionToggle.Value = true;
        buildUpStartBG.SetActive(false);
        SetBuildUpBtnLabel();
        SetRegItem();
    }

    void SetBuildUpBtnLabel() =>
        buildUpBtnDescLabel.Text = Tables.GetGameStringTableText(
            IsComposing ? EStrID.Material_Composition : EStrID.Material_Decomposition
        );

    void MakeItemList()
    {
        // Places and materials are paired in order, and the pairing ends with the shorter list:
        // with 17 materials and 16 places, the last material would get no slot.
        foreach (var (place, material) in itemAddRoot.Zip(materials))
        {
            var slot = UGameStatices.AddWidgetChild<WakeUpListInSlot>(place, preItemSlot)!;
            slot.Object.Name = $"{material}";
            slot.MakeSlot(material);
            slot.selectBtn.Clicked.Set(() => OnBtnItemSlot(slot));
            itemSlotList.Add(slot);
        }
    }

    /// <summary>Shows the present counts; the choice stays.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        // MakeSlot also takes away the selection mark, so Select has to run afterwards to put it
        // back and to redraw the costs.
        itemSlotList.ForEach(slot => slot.MakeSlot(slot.Itemdata));
        Select(selectItem);
    }

    public void OnToggleComposition() => Switch(TYPE.Composition, compositionToggle);

    public void OnToggleDecomposition() => Switch(TYPE.Decomposition, decompositionToggle);

    void Switch(TYPE type, Toggle toggle)
    {
        // A toggle that has just gone off has Value false and is ignored, as is a toggle for the
        // mode already in use; only a real change of mode drops the selection.
        if (!toggle.Value || type == currectType)
            return;
        currectType = type;
        SetBuildUpBtnLabel();
        // The choice is dropped because the same material has another recipe in the other mode, or
        // none.
        Select(null);
    }

    public void OnBtnItemSlot(WakeUpListInSlot slot)
    {
        // The legend material is refused in both modes. The lowest quality is refused only when
        // splitting, as there is nothing below it. A refused tap leaves the former selection as it
        // was.
        if (!IsComposing && (slot.IsLegendItem || slot.IsFirstItem))
            UISystemDialog.ShowSlideMessage(EStrID.The_Ultimate_Material_Cant_Decomposition);
        else if (slot.IsLegendItem)
            UISystemDialog.ShowSlideMessage(EStrID.WakeUpItem_BuildUpWarring);
        else
            Select(slot);
    }

    void Select(WakeUpListInSlot? chosen)
    {
        selectItem = chosen;
        itemSlotList.ForEach(slot => slot.SetSelectMark(slot == chosen));
        SetRegItem();
    }

    /// <summary>Nothing for a material without a recipe.</summary>
    Exchange? ExchangeOf(EMaterial material)
    {
        // The combine table is narrowed to rows whose source is one of the materials shown here.
        var recipes = Tables.GetItemCombineTableList().Where(row => materials.Contains((EMaterial)row.id));
        // One row serves both directions. If a row turns 3 of A into 1 of B for 100 gold,
        // composing with A gives Used 3, Gained 1, Cost 100. Decomposing finds the same row by its
        // result B and gives Used 1, Gained 3, Cost 100.
        if (IsComposing)
            return recipes.FirstOrDefault(row => row.id == (int)material) is { } up
                ? new((EMaterial)up.combine_item_id, up.require_qty, 1, up.require_cost)
                : null;
        return recipes.FirstOrDefault(row => row.combine_item_id == (int)material) is { } down
            ? new((EMaterial)down.id, 1, down.require_qty, down.require_cost)
            : null;
    }

    void SetRegItem()
    {
        var chosen = selectItem?.Itemdata ?? EMaterial.None;
        var exchange = ExchangeOf(chosen);
        noItemRoot.SetActive(selectItem == null);
        regItemRoot.Object.SetActive(selectItem != null);
        toBuildUpRoot.SetActive(exchange != null);
        buildUpItemSpriteRoot.SetActive(exchange != null);
        // The labels are emptied before the early returns below, so no numbers of the former
        // choice are left when there is no selection or no recipe.
        regItemNeedCountLabel.Text = "";
        decompositionCountLabel.Text = "";
        buildUpBtnCostLabel.Text = "0";
        // Without an exchange the cost is null and the comparison is false, so the label keeps its
        // normal colour.
        buildUpBtnCostLabel.Color = Gold < exchange?.Cost ? Palette.Loss : Palette.Parchment;
        StartNumberingOnce(exchange?.Cost ?? 0, 0, buildUpBtnCostLabel, true, UGameStatices.LABEL_NUMBERING_TIME);
        // This only marks the button as unavailable. A press still reaches OnBtnBuildUp, which
        // tells the player the reason.
        buildUpDisableMark.SetActive(exchange == null || Owned(chosen) < exchange.Used || Gold < exchange.Cost);
        if (selectItem == null)
            return;
        regItemRoot.Replay(ChoiceClip);
        ShowMaterial(chosen, regItemSprite, regItemNameLabel, regItemToolTipSender, ChosenTipPlace);
        if (exchange == null)
            return;
        ShowMaterial(exchange.Result, buildUpItemSprite, buildUpItemNameLabel, resultItemToolTipSender, ResultTipPlace);
        // Owned before needed: 5 owned and 3 used reads "5/3".
        regItemNeedCountLabel.Text = $"{Owned(chosen)}/{exchange.Used}";
        regItemNeedCountLabel.Color = Owned(chosen) >= exchange.Used ? Color.White : Palette.Loss;
        // Composing gives one piece each time, so the count is written only for splitting.
        if (!IsComposing)
            decompositionCountLabel.Text = $"{exchange.Gained}";
    }

    static void ShowMaterial(EMaterial material, Sprite icon, Label name, ToolTipSender tip, int tipPlace)
    {
        var item = Tables.GetItemTable((int)material);
        // Without an item row the icon stays as it is and the name is empty.
        item?.SetItemIcon(icon);
        name.Text = item?.GetItemName() ?? "";
        tip.toolTipBtn.NormalSprite = WakeUpListInSlot.FrameOf(material);
        tip.toolTipID = (int)material;
        tip.tablePositionID = tipPlace;
    }

    /// <summary>
    /// The checks go from choice to material to gold, and only the first one that fails is
    /// reported; gold is offered only when the materials suffice.
    /// </summary>
    public void OnBtnBuildUp()
    {
        if (selectItem?.Itemdata is not { } chosen || ExchangeOf(chosen) is not { } exchange)
            UISystemDialog.ShowSlideMessage(EStrID.Err_Popup_Msg_WakeUpUpgradeReg);
        else if (Owned(chosen) < exchange.Used)
            UISystemDialog.ShowSlideMessage(
                IsComposing ? EStrID.Err_Popup_Msg_WakeUpUpgrade : EStrID.Short_Ultimate_Material_That_Decomposition
            );
        else if (Gold < exchange.Cost)
            // Gold that is bought on the spot leaves the window open; another screen would lie below it.
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(
                GetOperatorContentType.GuideGoldCharge,
                ledAway =>
                {
                    if (ledAway != UTable_GetOperator.OperatorType.OpenGoodsItemPopup)
                        CloseWindow();
                }
            );
        else
            Request(chosen, exchange.Result);
    }

    void Request(EMaterial chosen, EMaterial result)
    {
        // Touches are blocked before the request goes out, so that neither choice nor mode is
        // changed by hand while the answer is awaited.
        buildUpStartBG.SetActive(true);
        AddTemplateChild(buildUpStartEffectParent, buildUpStartEffect, Vector3.Zero);
        // The counts are taken before sending, because the log needs the differences. Gold that
        // falls from 1000 to 900 is logged as 100 spent, 1000 before and 900 after.
        var oldGold = Gold;
        var oldChosen = Owned(chosen);
        var oldResult = Owned(result);
        if (IsComposing)
            UGameProtocol.instance.Req_CombineCrysTalReq(Succeeded, Failed, (int)chosen);
        else
            UGameProtocol.instance.RequestDecompositionCrystal(Succeeded, Failed, (int)chosen);

        void Succeeded(object _)
        {
            KestrinLogAPI.MaterialCombine(
                Player.playerSceneData.GetFarAwayWorldMapStage(),
                oldGold - Gold,
                oldGold,
                Gold,
                $"{(int)result}-{Owned(result) - oldResult}",
                $"{(int)chosen}-{oldChosen - Owned(chosen)}"
            );
            UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Awaken_Meterial_Mix);
            // The window may be gone when the answer comes. Then no task is started on it, and
            // only the resource display is refreshed.
            if (this.Lives())
                StartTask(Finish(result));
            else
                RunningSceneInPlayerResourceUpdate();
        }

        // A refusal only lifts the block; the selection stays for another try. The block itself
        // may be gone by then, hence the check.
        void Failed() => buildUpStartBG.Alive()?.SetActive(false);
    }

    /// <summary>Also when the window is closed meanwhile, the indicator goes and the wallet is shown anew.</summary>
    IEnumerator Finish(EMaterial result)
    {
        // Each push of the indicator needs its pop, which is why the pop stands in the finally
        // block.
        UISystemDialog.ShowPushDelayUI();
        try
        {
            yield return Wait.Seconds(TimeUntilResult);
            // The result is opened before the block is lifted, so there is no gap in which the
            // list could be touched.
            itemBuildUpResultCtrl.OpenWindow(result);
            buildUpStartBG.SetActive(false);
        }
        finally
        {
            UISystemDialog.ShowPopDelayUI();
            RunningSceneInPlayerResourceUpdate();
        }
    }
}
