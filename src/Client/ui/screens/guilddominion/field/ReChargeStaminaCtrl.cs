/*
 * Sells a refill of war stamina. OpenWindow asks for a price, and the answer opens the popup and
 * is kept in serverData. OnBtnAccept compares the player's rubies with that price and asks for the
 * refill, whose answer sets both balances, reports the purchase and closes the popup.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Fills the war stamina for rubies. It opens when the server has named the price.</summary>
public sealed class ReChargeStaminaCtrl : FieldPopup
{
    public Label descLabel,
        costLabel;

    /// <summary>Covers the button when there is nothing to pay for.</summary>
    public SceneObject disableSprite;

    /// <summary>
    /// The last quote. OnBtnAccept relies on its price, so it is stored before the popup opens.
    /// </summary>
    GuildDominationStaminaPriceRes serverData = new();

    static int Most => Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_MAX_COUNT);

    public void OpenWindow() => Server.RequestGuildWarStaminaChargeInfo(ResponseChargeInfoSuccess, null);

    void ResponseChargeInfoSuccess(object result)
    {
        if (result is not GuildDominationStaminaPriceRes quote)
            return;
        serverData = quote;
        Open();
        // Both numbers are the maximum, because the text shows the state after the refill: with a
        // maximum of 100 it reads 100/100.
        descLabel.Text = $"{Most:N0}/{Most:N0}";
        ManaCosts.ShowPrice(costLabel, quote.Price, Rubies);
        disableSprite.SetActive(quote.Price == 0);
    }

    public void OnBtnAccept()
    {
        // The item to buy is named by the guild table. Without a row for it, no request is sent.
        var refill = Tables.GetDominionItemTable(Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_ITEM_TABLE_ID));
        if (IsRefused(Stamina >= Most ? TextKey.ReChargeStamina_Fail_Already_Max : null) || refill == null)
            return;
        // Rubies equal to the price are enough.
        if (Rubies < serverData.Price)
            Toast(TextKey.Purchase_Fail_Short_Ruby);
        else
            Ask<GuildDominationStaminaRecoveryRes>(
                (success, failure) =>
                    Server.Req_GuildDominationStaminaRecovery(success, failure, (eGuildDominationItem)refill.id),
                Res_GuildDominationStaminaRecovery_Success
            );
    }

    void Res_GuildDominationStaminaRecovery_Success(GuildDominationStaminaRecoveryRes bought)
    {
        // Both balances are read before the setters overwrite them, since the report needs the
        // values from before the purchase.
        var rubiesBefore = Rubies;
        var staminaBefore = Stamina;
        SetRubies(bought.Ruby, bought.FreeRuby);
        SetStamina(bought.Stamina);
        WarReports.StaminaBought(rubiesBefore, staminaBefore);
        mainCtrl.topBarCtrl.UpdateWallet();
        mainCtrl.topBarCtrl.MakeStaminaChargeEffect();
        CloseWindow();
    }
}
