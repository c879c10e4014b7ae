/*
 * Reports to the game's log what hero growth and sales have changed. Each public event method
 * sends its own event and then passes the consumed heroes to Consumed, which reports their loss
 * and that of their gear. The state before the request comes from the Consumption, while gold and
 * stage progress are read from the player at the moment of logging. So these methods must be
 * called after the answer has been applied, with a Consumption that was made before sending.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Growth;

/// <summary>The game events of hero growth. The records of consumed heroes are those from before the request.</summary>
public static class GrowthLog
{
    /// <summary>Why heroes were consumed, as the event counts it.</summary>
    public enum HeroLoss
    {
        /// <summary>
        /// Sent as a number, counted from 0: Sale is 0 and SkillLevelUp 3. Moving a member would
        /// change the meaning of logged events.
        /// </summary>
        Sale,
        Reinforce,
        ClassUp,
        SkillLevelUp,
    }

    /// <summary>Why the orbs and emblems that they wore went with them, as the event counts it.</summary>
    public enum GearLoss
    {
        /// <summary>
        /// Counts on from here, so SkillLevelUp is 5. Each value is 2 above its namesake in
        /// HeroLoss; the two can't stand in for each other.
        /// </summary>
        Sale = 2,
        Reinforce,
        ClassUp,
        SkillLevelUp,
    }

    /// <summary>
    /// The gold now, read anew at each use. With 10,000 before the request and 7,500 here, an
    /// upgrade is logged as costing 2,500.
    /// </summary>
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);
    static int TopClear => Player.playerSceneData.GetFarAwayWorldMapStage();

    /// <summary>
    /// Heroes are parted by commas, the fields of each by hyphens: number, table row, grade, level,
    /// as in "51-1203-3-20,52-1204-2-1".
    /// </summary>
    public static string Describe(IEnumerable<UNetworkUnitData> heroes) =>
        string.Join(',', heroes.Select(hero => $"{hero.unitNo}-{hero.unitTableID}-{hero.unitGrade}-{hero.unitLevel}"));

    public static void Reinforced(UNetworkUnitData before, UNetworkUnitData after, ESuccess_Type success, Consumption sent)
    {
        var expBonus = success - ESuccess_Type.Noraml;
        // Needs two separate records: if both parameters were the same updated object, the gain
        // would be 0.
        var gainedExp = after.unitExp - before.unitExp;
        KestrinLogAPI.CharacterUpgragde(
            before.unitNo,
            before.unitTableID,
            after.unitLevel,
            after.unitGrade,
            Describe(sent.Heroes),
            expBonus,
            gainedExp,
            sent.OldGold - Gold,
            sent.OldGold,
            Gold,
            TopClear
        );
        Consumed(sent.logSelectUnitDataList, HeroLoss.Reinforce, GearLoss.Reinforce, sent.OldGold);
    }

    public static void ClassedUp(UNetworkUnitData before, UNetworkUnitData after, Consumption sent)
    {
        KestrinLogAPI.CharacterEvolution(
            before.unitNo,
            before.unitTableID,
            after.unitGrade,
            Describe(sent.Heroes),
            sent.OldGold - Gold,
            sent.OldGold,
            Gold,
            TopClear
        );
        Consumed(sent.logSelectUnitDataList, HeroLoss.ClassUp, GearLoss.ClassUp, sent.OldGold);
    }

    /// <summary>Unlike the other events, this one has a blank between heroes, and reports the loss of each by itself.</summary>
    public static void SkillTrained(UNetworkUnitData hero, int skillID, int oldLevel, int newLevel, Consumption sent)
    {
        var consumed = Describe(sent.Heroes).Replace(",", ", ");
        KestrinLogAPI.SkillLevelUp(
            hero.unitNo,
            hero.unitTableID,
            consumed,
            skillID,
            oldLevel,
            newLevel,
            sent.OldGold - Gold,
            sent.OldGold,
            Gold,
            TopClear
        );
        // Three materials therefore give three CharacterDelete events, where the other methods
        // send one for all. The gold figures in the gear events remain those of the whole request.
        foreach (var material in sent.logSelectUnitDataList)
            Consumed([material], HeroLoss.SkillLevelUp, GearLoss.SkillLevelUp, sent.OldGold);
    }

    public static void Sold(Consumption sent)
    {
        // The difference is taken the other way round than in the growth events, because a sale
        // adds gold: the amount is positive in both.
        KestrinLogAPI.CharacterSell(Describe(sent.Heroes), Gold - sent.OldGold, sent.OldGold, Gold, TopClear);
        Consumed(sent.logSelectUnitDataList, HeroLoss.Sale, GearLoss.Sale, sent.OldGold);
    }

    /// <summary>
    /// Sends one event for all the given heroes, then one for each hero that wore something. Gold
    /// falls with growth and rises with a sale, so the amount for gear is made absolute.
    /// </summary>
    static void Consumed(List<logSelectUnitData> heroes, HeroLoss heroLoss, GearLoss gearLoss, int oldGold)
    {
        KestrinLogAPI.CharacterDelete((int)heroLoss, Describe(heroes.Select(hero => hero.unitData)), TopClear);
        foreach (var hero in heroes)
            if (DescribeGear(hero) is { Length: > 0 } gear)
                KestrinLogAPI.OrbDelete(
                    (int)gearLoss,
                    gear,
                    hero.unitData.unitNo,
                    hero.unitData.unitTableID,
                    Math.Abs(oldGold - Gold),
                    oldGold,
                    Gold,
                    TopClear
                );
    }

    /// <summary>Orbs count as slots 1 to 4, emblems as 5 to 8.</summary>
    static string DescribeGear(logSelectUnitData hero)
    {
        // Numbered before the empty places are dropped, so that each item keeps its slot. Orbs 0,
        // 901, 0, 0 and emblems 77, 0, 0, 0 give "2-901, 5-77"; a hero without gear gives an empty
        // text, for which Consumed sends no event.
        var slots = hero.equipOrbNoList.Concat(hero.equipEmblemNoList).Index();
        return string.Join(", ", slots.Where(slot => slot.Item != 0).Select(slot => $"{slot.Index + 1}-{slot.Item}"));
    }
}
