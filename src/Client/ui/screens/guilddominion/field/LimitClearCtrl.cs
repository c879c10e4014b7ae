/*
 * Sells a tired hero another fight in the war for rubies. OpenWindow works out the price and keeps
 * it with the hero's number, OnBtnAccept sends the request, and the answer updates the user, the
 * rubies, the hero and the team editor.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Lets a hero who has fought today fight again, for rubies.</summary>
public sealed class LimitClearCtrl : FieldPopup
{
    public UICharacterStatInform characterStatInform;
    public Label costLabel;

    long unitNo;
    int cost;

    public void OpenWindow(long hero)
    {
        // The price depends on the resets used so far, 0 without user data; with no price the
        // window is not opened.
        if (WarFieldRules.HeroResetPrice(Tables, War.userInfo?.UnitReset ?? 0) is not { } price)
            return;
        unitNo = hero;
        cost = price;
        Open();
        characterStatInform.SetCharacterStatByUID(hero);
        ManaCosts.ShowPrice(costLabel, cost, Rubies);
    }

    public void OnBtnAccept()
    {
        // At midnight heroes rest for nothing, also while this question is open.
        var isTired = Account.FindUnitData(unitNo) is { } hero && UGameStatices.IsGuildDominionLimitUnit(hero);
        // With 20 rubies and a price of 50 a tired hero is refused, while for a rested one the
        // request goes out.
        if (isTired && Rubies < cost)
            Toast(TextKey.Release_Attack_Limit_Fail_Resource_Is_Short);
        else
            Ask<GuildDominationUnitResetRes>(
                (success, failure) => Server.Req_GuildDominationUnitReset(success, failure, unitNo),
                Res_GuildDominationUnitReset_Success
            );
    }

    void Res_GuildDominationUnitReset_Success(GuildDominationUnitResetRes cleared)
    {
        // Read before SetRubies, because the report needs the old amount.
        var rubiesBefore = Rubies;
        War.userInfo = cleared.DominationUser;
        SetRubies(cleared.Ruby, cleared.FreeRuby);
        mainCtrl.topBarCtrl.UpdateRuby();
        var hero = Account.FindUnitData(cleared.Unit._nUnitNo);
        // Set before the editor is refreshed, so that its marks follow the new day.
        hero?.guildDominionLimitDay = cleared.Unit._dtGuildDominationUseDatetime;
        var editor = mainCtrl.teamCtrl.teamSettingCtrl;
        editor.FindScrollUnit(cleared.Unit._nUnitNo)?.UpdateLimitMark();
        editor.UpdateTeamUnitData();
        WarReports.HeroReleased(hero, rubiesBefore);
        CloseWindow();
    }
}
