/*
 * Describes heroes and their gear in editable form and turns them into the structures the game
 * uses for an account, through ToUnit and ToInfo. Copies are deep, so presets, catalogue and
 * simulator can hold the same hero without sharing arrays or orbs. An orb's guid travels with its
 * copies and marks them as the same orb, whereas a hero's copies leave out the account's numbers.
 */
using Kestrin.Data;

namespace Kestrin.Client.Simulator;

/// <summary>A hero as a developer describes it. A row of 0 leaves the slot empty.</summary>
public sealed class GameMaster_UnitStatus
{
    const int Skills = 3,
        GearPlaces = 4;

    public int unitTableID,
        unitTitleID,
        unitCostumeID;
    /// <summary>
    /// ToUnit derives the experience anew from grade and level, so a value set here lasts only
    /// where the level table has no answer.
    /// </summary>
    public int unitGrade = 1,
        ultimateGrade,
        unitLevel = 1,
        unitExp;

    /// <summary>Main, sub and chain skill.</summary>
    public int[] skillLevels = new int[Skills];
    /// <summary>
    /// ToUnit doesn't look at these flags; it passes on the equipment numbers as they are.
    /// </summary>
    public bool isEquipedOrb,
        isEquipedEmblem;
    public GameMaster_OrbData[] orbDatas = NewGear(),
        emblemDatas = NewGear();

    /// <summary>The catalogue's entries that the gear was taken from.</summary>
    public string[] orbGUIDs = NoGuids(),
        emblemGUIDs = NoGuids();

    // The numbers under which the simulator has given these things to the account.
    public long unitCostumeNo { get; set; }
    /// <summary>
    /// Copy leaves the numbers out, so a hero taken from a preset brings none along. Without a
    /// setter, this array and the next are written to a preset's file but not read back.
    /// </summary>
    public long[] equipOrbNo { get; } = new long[GearPlaces];
    public long[] equipEmblemNo { get; } = new long[GearPlaces];

    /// <summary>
    /// Makes a separate object for each place; a repeated one would let an edit of one place change
    /// all four.
    /// </summary>
    static GameMaster_OrbData[] NewGear() => [.. Enumerable.Range(0, GearPlaces).Select(_ => new GameMaster_OrbData())];

    static string[] NoGuids() => [.. Enumerable.Repeat("", GearPlaces)];

    public void Copy(GameMaster_UnitStatus other)
    {
        unitTableID = other.unitTableID;
        unitTitleID = other.unitTitleID;
        unitCostumeID = other.unitCostumeID;
        unitGrade = other.unitGrade;
        ultimateGrade = other.ultimateGrade;
        unitLevel = other.unitLevel;
        unitExp = other.unitExp;
        // Keeps the other's length, whatever it is; ToUnit brings it to three.
        skillLevels = [.. other.skillLevels];
        isEquipedOrb = other.isEquipedOrb;
        isEquipedEmblem = other.isEquipedEmblem;
        orbDatas = [.. other.orbDatas.Select(orb => new GameMaster_OrbData(orb))];
        emblemDatas = [.. other.emblemDatas.Select(emblem => new GameMaster_OrbData(emblem))];
        orbGUIDs = [.. other.orbGUIDs];
        emblemGUIDs = [.. other.emblemGUIDs];
    }

    public void Reset()
    {
        // The skills are given as 1 because a new record starts them at 0.
        Copy(new GameMaster_UnitStatus { skillLevels = [1, 1, 1] });
        // Copy doesn't touch these arrays, so they need clearing on their own.
        Array.Clear(equipOrbNo);
        Array.Clear(equipEmblemNo);
    }

    public UNetworkUnitData ToUnit(long unitNo)
    {
        // Changes this record as well as the result: the experience for the level is stored here,
        // or the old value stays if the rules give none.
        unitExp = LevelRules.HeroExpAt(Tables, unitGrade, unitLevel) ?? unitExp;
        // Brings the list to exactly three levels of at least 1: [5, 0] becomes [5, 1, 1], and a
        // fourth entry is dropped.
        skillLevels = [.. Enumerable.Range(0, Skills).Select(skill => Math.Max(1, skillLevels.ElementAtOrDefault(skill)))];
        var unit = new UNetworkUnitData(
            unitNo,
            unitTableID,
            unitGrade,
            ultimateGrade,
            unitExp,
            skillLevels[0],
            skillLevels[1],
            skillLevels[2],
            unitTitleID,
            unitCostumeNo,
            unitCostumeID
        );
        // The unit's arrays need room for four numbers, or CopyTo throws.
        equipOrbNo.CopyTo(unit.EquipOrb, 0);
        equipEmblemNo.CopyTo(unit.EquipEmblem, 0);
        return unit;
    }
}

/// <summary>An orb or emblem as a developer describes it. A row of 0 is none.</summary>
public sealed class GameMaster_OrbData
{
    public Guid guid { get; set; } = Guid.NewGuid();
    public string nickName = "",
        itemName = "";
    public int orbTableID,
        prefixID,
        enchantCount;
    public int[] optionIDs = new int[5];

    public GameMaster_OrbData() { }

    public GameMaster_OrbData(GameMaster_OrbData other) => Copy(other);

    public void Copy(GameMaster_OrbData other)
    {
        guid = other.guid;
        nickName = other.nickName;
        itemName = other.itemName;
        orbTableID = other.orbTableID;
        prefixID = other.prefixID;
        enchantCount = other.enchantCount;
        optionIDs = [.. other.optionIDs];
    }

    /// <summary>
    /// Takes over the blank's new guid too, so the record no longer counts as the orb it was, and
    /// IsChanged against that orb gives false.
    /// </summary>
    public void Reset() => Copy(new GameMaster_OrbData());

    /// <summary>Another orb is never a changed one.</summary>
    public bool IsChanged(GameMaster_OrbData other) =>
        guid == other.guid
        && (
            nickName != other.nickName
            || itemName != other.itemName
            || orbTableID != other.orbTableID
            || prefixID != other.prefixID
            || enchantCount != other.enchantCount
            || !optionIDs.SequenceEqual(other.optionIDs)
        );

    /// <summary>
    /// The developer's name goes before the item's, and the row's ID stands in when both are empty.
    /// </summary>
    public string GetName() =>
        nickName != "" ? nickName
        : itemName != "" ? itemName
        : $"{orbTableID}";

    public _ORB_INFO ToInfo(long number, eOrb kind)
    {
        // The enchant count goes into a byte, so only 0 to 255 arrive unchanged.
        var info = new _ORB_INFO
        {
            OrbNo = number,
            OrbID = orbTableID,
            OrbType = kind,
            PrefixID = prefixID,
            EnchantGrade = (byte)enchantCount,
        };
        // Take cuts surplus options, on which CopyTo would throw; with fewer options the remaining
        // places stay as the new info has them.
        optionIDs.Take(info.Option.Length).ToArray().CopyTo(info.Option, 0);
        return info;
    }
}
