/*
 * Books a festival draw into the account and shows the prize. Open first writes the answer's
 * wallet and lists into Player, then sets up the button for another draw from the coins left, and
 * last fills the view for a hero, orb or item. FindPrize turns the answer into a table and id,
 * both for the display here and for the shop's log. Another draw goes back through
 * MainCtrl.OnBtnChoice and all its checks.
 */
using Kestrin.Client.Titles;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Festival.Shop;

/// <summary>Gives the account what was drawn, shows it, and offers another draw.</summary>
public sealed class ResultCtrl : UIPopupCtrl
{
    /// <summary>
    /// Gained stays 1 for a hero, orb or title; a crystal passes its own number.
    /// </summary>
    public sealed record Prize(eTableType Table, int Id, int Gained = 1);

    /// <summary>
    /// The values index resultItemDescRoot, so their order must match the order of the roots set
    /// there.
    /// </summary>
    enum View
    {
        Item,
        Orb,
        Hero,
    }

    public MainCtrl mainCtrl;
    public Button continueGachaBtn;
    public UIItemStatInform picture;

    /// <summary>By <see cref="View"/>.</summary>
    public SceneObject[] resultItemDescRoot;
    public SceneObject titleDescRoot;
    /// <summary>
    /// Runs parallel to titleStat: place n of both shows ability n + 1, so both need at least five
    /// entries.
    /// </summary>
    public Sprite[] titleSprite;
    public Label[] titleStat;
    public Label continueGachaCostLabel,
        itemTitleLabel,
        itemDescLabel,
        amountLabel,
        orbTitleLabel,
        orbMainStatLabel,
        orbMainStatPointLabel,
        unitTitleLabel,
        unitDescLabel;

    /// <summary>The drawn thing in the answer's lists. A crystal's gain counts from what the account holds now.</summary>
    public static Prize? FindPrize(FestivalStoreBuyRes result) =>
        result.SummonCate switch
        {
            eSummonCate.Unit when result.Unit.Find(unit => unit._nUnitNo == result.ResultNo) is { } hero => new(
                eTableType.UNIT,
                hero._nUnitId
            ),
            eSummonCate.Orb when result.Orb.Find(orb => orb.OrbNo == result.ResultNo) is { } orb => new(
                eTableType.ORB,
                orb.OrbID
            ),
            eSummonCate.Material when result.Crystal.Find(item => item.Id == result.ResultNo) is { } crystal => new(
                eTableType.ITEM,
                crystal.Id,
                crystal.Qty - Held(crystal.Id)
            ),
            eSummonCate.Title when result.CollectItem.Find(item => item.Id == result.ResultNo) is { } title => new(
                eTableType.ITEM,
                title.Id
            ),
            _ => null,
        };

    /// <summary>
    /// Reads the wallet as it is at the moment of the call, so its result depends on whether
    /// UpdateUserInfo has run.
    /// </summary>
    static int Held(int crystal) => Player.playerWallet.GetUltimateMaterialCount((EMaterial)crystal);

    /// <summary>
    /// The account is updated before the reward is shown, so the amount label gives the total with
    /// this draw in it. FindPrize called from then on no longer yields a crystal's gain: with 5
    /// held and 8 in the answer it gives 3 before the update and 0 after, so a caller who wants the
    /// gain must ask before Open.
    /// </summary>
    public void Open(FestivalStoreBuyRes result)
    {
        Open();
        UpdateUserInfo(result);
        CheckContinue(result);
        MakeReward(result);
    }

    static void UpdateUserInfo(FestivalStoreBuyRes result)
    {
        // Coins are spent whatever was drawn, so the wallet is updated outside the switch.
        Player.playerWallet.UpdateUserWallet(result.UserWealth);
        var account = Player.netPlayerData;
        switch (result.SummonCate)
        {
            case eSummonCate.Unit:
                account.SetUserUnitData(result.Unit);
                break;
            case eSummonCate.Orb:
                account.SetUserOrbData(result.Orb);
                break;
            case eSummonCate.Material:
                Player.WebClientMode_SetPlayerCrystal(result.Crystal);
                break;
            case eSummonCate.Title:
                // CollectItem can carry other kinds of item, so the list is narrowed to unit
                // titles before their ids are stored.
                account.SetUserTitleData([
                    .. result.CollectItem.Where(item => item.CateId == eItemType.UNIT_TITLE).Select(item => item.Id),
                ]);
                // The heroes who wear one keep it.
                account.UpdateUnitTitle();
                break;
        }
    }

    void CheckContinue(FestivalStoreBuyRes result)
    {
        var price = mainCtrl.ServerInitData?.PriceQty;
        // With 10 coins left and a price of 10 the button shows, with 9 it does not. If the offer
        // is gone, price is null, the comparison is false and the button is hidden.
        continueGachaBtn.Object.SetActive(result.UserWealth.FestivalCoint >= price);
        continueGachaCostLabel.Text = $"{price:N0}";
        // Closes or reopens the gap that the button leaves in its row when it is switched.
        continueGachaBtn.Above<Grid>()?.Reposition();
    }

    void MakeReward(FestivalStoreBuyRes result)
    {
        if (FindPrize(result) is not { } prize)
            return;
        picture.SetItemStat(prize.Table, prize.Id, 1);
        // Crystals and titles both come from the ITEM table and fall to the last arm;
        // MakeRewardItem tells them apart.
        var view = prize.Table switch
        {
            eTableType.UNIT => MakeRewardUnit(prize.Id),
            eTableType.ORB => MakeRewardOrb(prize.Id),
            _ => MakeRewardItem(prize.Id),
        };
        ShowOnly(resultItemDescRoot, (int)view);
        // A count makes sense for crystals alone, which pile up; for the other prizes the label is
        // hidden.
        amountLabel.Object.SetActive(result.SummonCate == eSummonCate.Material);
        if (result.SummonCate == eSummonCate.Material)
            amountLabel.Text = $"{Text(TextKey.HaveCount)} : {Held(prize.Id)}";
    }

    View MakeRewardUnit(int id)
    {
        if (Tables.GetUnitTable(id) is { } hero)
        {
            unitTitleLabel.Text = hero.GetUnitName();
            unitDescLabel.Text = Text(hero.note_ui_string);
        }
        return View.Hero;
    }

    View MakeRewardOrb(int id)
    {
        // The view is chosen even without a table row, so the orb's root is the one shown in
        // either case.
        if (Tables.GetOrbTable(id) is not { } orb)
            return View.Orb;
        orbTitleLabel.Text = orb.GetOrbName(0);
        if (Tables.GetOrbAbilityTable(orb.orb_ability) is { } ability)
        {
            orbMainStatLabel.Text = Text(ability.ui_string);
            orbMainStatPointLabel.Text = $"+{ability.GetValueString(ability.basic)}";
        }
        return View.Orb;
    }

    View MakeRewardItem(int id)
    {
        if (Tables.GetItemTable(id) is not { } item)
            return View.Item;
        // The title table is asked just for items of the title type. A found title shows its
        // abilities in place of the note, which is blanked; everything else shows the note and
        // hides titleDescRoot.
        var title = item.type == (int)eItemType.UNIT_TITLE ? Tables.GetUnitTitletable(id) : null;
        itemTitleLabel.Text = item.GetItemName();
        itemDescLabel.Text = title == null ? Text(item.note_ui_string) : "";
        titleDescRoot.SetActive(title != null);
        if (title != null)
            SetAbilitys(title);
        return View.Item;
    }

    void SetAbilitys(UTable_UnitTitle title)
    {
        (int Kind, float Value)[] abilities =
        [
            (title.ability_1, title.ability_1_value),
            (title.ability_2, title.ability_2_value),
            (title.ability_3, title.ability_3_value),
            (title.ability_4, title.ability_4_value),
            (title.ability_5, title.ability_5_value),
        ];
        // The index ties an ability to its sprite and label.
        foreach (var (place, (kind, value)) in abilities.Index())
        {
            var icon = Tables.GetGameImgTable(Tables.GetTitleAbilityIcon(kind)?.icon_id ?? 0);
            // Kind 0 is an unused place and hides both widgets. A used kind without an image row
            // keeps its sprite object on but hides the figure.
            titleSprite[place].Object.SetActive(kind != 0);
            titleStat[place].Object.SetActive(kind != 0 && icon != null);
            icon?.SettingSpriteImg(titleSprite[place]);
            titleStat[place].Text = $"+{UITitleItemInform.GetBasicValueString((EItemAbilityType)kind, value)}";
        }
        // Runs after the places are switched on or off, so the grid lays out those that remain.
        titleDescRoot.Get<Grid>()?.Reposition();
    }

    public void OnBtnClose() => CloseWindow();

    public void OnBtnContinueGacha()
    {
        // Closes first, since OnBtnChoice may at once start the clip or put up a message on the
        // shop screen.
        CloseWindow();
        mainCtrl.OnBtnChoice();
    }
}
