using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Growth;

/// <summary>The game events of hero growth. The records of consumed heroes are those from before the request.</summary>
public static class GrowthLog
{
    /// <summary>Why heroes were consumed, as the event counts it.</summary>
    public enum HeroLoss
    {
        Sale,
        Reinforce,
        ClassUp,
        SkillLevelUp,
    }

    /// <summary>Why the orbs and emblems that they wore went with them, as the event counts it.</summary>
    public enum GearLoss
    {
        Sale = 2,
        Reinforce,
        ClassUp,
        SkillLevelUp,
    }

    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);
    static int TopClear => Player.playerSceneData.GetFarAwayWorldMapStage();

    public static string Describe(IEnumerable<UNetworkUnitData> heroes) =>
        string.Join(',', heroes.Select(hero => $"{hero.unitNo}-{hero.unitTableID}-{hero.unitGrade}-{hero.unitLevel}"));

    public static void Reinforced(
        UNetworkUnitData before,
        UNetworkUnitData after,
        List<UNetworkUnitData> consumed,
        ESuccess_Type success,
        int oldGold
    )
    {
        var expBonus = success - ESuccess_Type.Noraml;
        var gainedExp = after.unitExp - before.unitExp;
        KestrinLogAPI.CharacterUpgragde(
            before.unitNo,
            before.unitTableID,
            after.unitLevel,
            after.unitGrade,
            Describe(consumed),
            expBonus,
            gainedExp,
            oldGold - Gold,
            oldGold,
            Gold,
            TopClear
        );
        Consumed(consumed, HeroLoss.Reinforce, GearLoss.Reinforce, oldGold);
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
        Consumed(sent.Heroes, HeroLoss.ClassUp, GearLoss.ClassUp, sent.OldGold);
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
        foreach (var material in sent.Heroes)
            Consumed([material], HeroLoss.SkillLevelUp, GearLoss.SkillLevelUp, sent.OldGold);
    }

    public static void Sold(List<UNetworkUnitData> heroes, int oldGold)
    {
        KestrinLogAPI.CharacterSell(Describe(heroes), Gold - oldGold, oldGold, Gold, TopClear);
        Consumed(heroes, HeroLoss.Sale, GearLoss.Sale, oldGold);
    }

    public static void Consumed(List<UNetworkUnitData> heroes, HeroLoss heroLoss, GearLoss gearLoss, int oldGold)
    {
        KestrinLogAPI.CharacterDelete((int)heroLoss, Describe(heroes), TopClear);
        foreach (var hero in heroes)
            if (DescribeGear(hero) is { Length: > 0 } gear)
                KestrinLogAPI.OrbDelete(
                    (int)gearLoss,
                    gear,
                    hero.unitNo,
                    hero.unitTableID,
                    Math.Abs(oldGold - Gold),
                    oldGold,
                    Gold,
                    TopClear
                );
    }

    /// <summary>Orbs count as slots 1 to 4, emblems as 5 to 8.</summary>
    static string DescribeGear(UNetworkUnitData hero)
    {
        var slots = hero.EquipOrb.Concat(hero.EquipEmblem).Index();
        return string.Join(", ", slots.Where(slot => slot.Item != 0).Select(slot => $"{slot.Index + 1}-{slot.Item}"));
    }
}
