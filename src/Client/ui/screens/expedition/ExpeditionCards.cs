using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Expedition;

/// <summary>The kinds of resource cards, by their rows.</summary>
public enum CARD_DETAIL_TYPE
{
    Gold = 100,
    Ruby = 200,
    Stamina = 300,
}

/// <summary>What all panels and popups of the expedition do with cards: times, texts, pictures.</summary>
public static class ExpeditionCards
{
    public static UGameProtocol Requests => UGameProtocol.instance;

    public static string Say(int text, params object[] values) => string.Format(Tables.GetGameStringTableText(text), values);

    public static string TimeText(double seconds) => UIBaseCtrl.MakeTimeStrFromSeconds(seconds, true, true, true, true).Trim();

    public static double SecondsLeft(_EXPEDITION_CARD card) =>
        (Player.GetServerUtcTimeToNow(card.EndDateTime) - Player.GetNowTime()).TotalSeconds;

    /// <summary>Writes the time until the card's end once a second, and ends with it.</summary>
    public static IEnumerator CountDown(_EXPEDITION_CARD card, Label label, Action ended)
    {
        while (SecondsLeft(card) is > 0 and var left)
        {
            label.Text = TimeText(Math.Ceiling(left));
            yield return Wait.Seconds(1);
        }
        label.Text = "";
        ended();
    }

    public static bool IsUnderWay(_EXPEDITION_CARD card) =>
        card.CardStatusType is eCardStatusType.EXPLORE or eCardStatusType.EXPLORE_COMPLETE;

    public static bool IsProducing(_EXPEDITION_CARD card) =>
        card.CardStatusType is eCardStatusType.CREATE or eCardStatusType.CREATE_COMPLETE;

    public static void ShowOnly(SceneObject[] roots, int index)
    {
        for (var i = 0; i < roots.Length; i++)
            roots[i].SetActive(i == index);
    }

    /// <summary>A row of stars is one tiled sprite.</summary>
    public static void ShowStars(Sprite stars, int grade) => stars.Width = grade * stars.Height;

    public static void ShowArea(UTable_ExpeditionExplore? area, Sprite icon, Label name, Sprite stars)
    {
        if (area == null)
            return;
        Tables.GetGameImgTable(area.icon_id)?.SettingSpriteImg(icon);
        name.Text = Say(area.name_ui_string);
        ShowStars(stars, area.card_grade);
    }

    /// <summary>Keeps when the cards end, for the lobby's red dots. The form is the same in every language.</summary>
    public static void SaveEndTimes(List<_EXPEDITION_CARD> cards)
    {
        var settings = UClientGameDataUtil.clientData;
        settings.expeditionResourceEndTime = Ends(IsProducing);
        settings.expeditionAirshipEndTime = Ends(card => card.CardType == eCardType.AIRSHIP && IsUnderWay(card)).TrimStart('&');
        settings.expeditionExploreEndTime = Ends(card => card.CardType == eCardType.EXPLORE && IsUnderWay(card));
        UClientGameDataUtil.SaveClientData();

        string Ends(Func<_EXPEDITION_CARD, bool> counts) =>
            string.Concat(
                cards
                    .Where(counts)
                    .Select(card => FormattableString.Invariant($"&{Player.GetServerUtcTimeToNow(card.EndDateTime)}"))
            );
    }

    public static int Held(EWalletType type) => Player.playerWallet.GetUserReource(type);

    /// <summary>A hero as the event log names it.</summary>
    public static string LogEntry(UNetworkUnitData hero) => $"{hero.unitNo}-{hero.unitTableID}-{hero.unitGrade}-{hero.unitLevel}";
}
