/*
 * Holds the tactics of a versus team and turns them into JSON text and back. PVP_TacticsData is
 * the root; it owns the basic AI data, with skill conditions for four heroes, and the skill
 * sequence. The levels share one pattern: defaults are copied from a fresh object or set in place,
 * SetData copies values without sharing objects, IsExistsData compares, and OutData writes what
 * the SetData for JSON reads. When reading, an exception raised at a lower level travels up to
 * PVP_TacticsData.SetData, which discards the partial result and restores the defaults.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>When a tactic lets a skill be used: all of its slots must hold.</summary>
public sealed class SkillUseConditionData
{
    /// <summary>Off: the skill is used by the ordinary rules.</summary>
    public bool isEnable;
    /// <summary>
    /// Entry i here belongs with entry i of conditionValue, so the two arrays must be changed
    /// together.
    /// </summary>
    public readonly SkillUseConditionType[] conditionType = new SkillUseConditionType[PVP_SKILL_CONDTION_MAX_COUNT];
    public readonly int[] conditionValue = new int[PVP_SKILL_CONDTION_MAX_COUNT];

    /// <summary>
    /// Copies from a fresh object, so the defaults are written down once, in the field
    /// initialisers.
    /// </summary>
    public void SetDefaultType() => SetData(new SkillUseConditionData());

    public void SetData(SkillUseConditionData other)
    {
        // Copies the entries into the existing arrays, so a later change to one object doesn't
        // show up in the other.
        isEnable = other.isEnable;
        other.conditionType.CopyTo(conditionType, 0);
        other.conditionValue.CopyTo(conditionValue, 0);
    }

    /// <param name="isDisableSameType">Clears other slots that hold the same condition.</param>
    public void SetData(int slot, SkillUseConditionType type, int value, bool isDisableSameType)
    {
        // A slot outside the arrays is ignored without an error.
        if (slot is < 0 or >= PVP_SKILL_CONDTION_MAX_COUNT)
            return;
        // Keeps a condition from standing in two slots; None is exempt because several slots may
        // be empty. With A in slot 0, setting A with value 5 in slot 1 first turns slot 0 into
        // None with 0. The loop may clear the target slot too, which does no harm as it is written
        // just below. The inner call passes None and false, so it goes no deeper.
        if (isDisableSameType && type != SkillUseConditionType.None)
            for (var other = 0; other < PVP_SKILL_CONDTION_MAX_COUNT; other++)
                if (conditionType[other] == type)
                    SetData(other, SkillUseConditionType.None, 0, false);
        conditionType[slot] = type;
        conditionValue[slot] = value;
    }

    /// <summary>Whether the two differ.</summary>
    public bool IsExistsData(SkillUseConditionData other) =>
        isEnable != other.isEnable
        || !conditionType.SequenceEqual(other.conditionType)
        || !conditionValue.SequenceEqual(other.conditionValue);

    /// <summary>
    /// Enable may be missing and then keeps its value, but a text without Type or Value throws, and
    /// PVP_TacticsData.SetData answers that with the defaults.
    /// </summary>
    internal void SetData(JsonElement text)
    {
        if (text.TryGetProperty("Enable", out var enable))
            isEnable = enable.GetBoolean();
        var types = text.GetProperty("Type").List();
        var values = text.GetProperty("Value").List();
        // Surplus values are ignored. Two types with a single value are refused, since the loop
        // below would read past the end.
        if (values.Length < types.Length)
            throw new FormatException("A condition lacks its value.");
        // Types beyond the last slot are dropped. As duplicates are cleared, the later one wins: a
        // condition listed twice with values 10 and 20 leaves slot 0 as None and slot 1 with 20.
        foreach (var (slot, type) in types.Take(PVP_SKILL_CONDTION_MAX_COUNT).Index())
            SetData(slot, (SkillUseConditionType)TacticsText.Below((int)SkillUseConditionType.Max, type), values[slot], true);
    }

    /// <summary>
    /// The property names must match those in the SetData that reads JSON. Conditions are written
    /// as their enum numbers, so renumbering SkillUseConditionType would change the meaning of
    /// stored texts.
    /// </summary>
    internal void OutData(Utf8JsonWriter text, string name)
    {
        text.WriteStartObject(name);
        text.WriteBoolean("Enable", isEnable);
        text.WriteList("Type", conditionType.Select(type => (int)type));
        text.WriteList("Value", conditionValue);
        text.WriteEndObject();
    }
}

/// <summary>How one hero uses its skills. A tag hero's chain skill goes by the conditions of the main skill.</summary>
public sealed class Unit_SkillUseControlData
{
    public readonly SkillUseConditionData skillCondition_Main = new(),
        skillCondition_Sub = new();

    /// <summary>The <see cref="ESkillEnumType"/> that is tried first.</summary>
    public int slotPriorityIndex;

    public void SetDataDefault() => SetData(new Unit_SkillUseControlData());

    public void SetData(Unit_SkillUseControlData other)
    {
        skillCondition_Main.SetData(other.skillCondition_Main);
        skillCondition_Sub.SetData(other.skillCondition_Sub);
        slotPriorityIndex = other.slotPriorityIndex;
    }

    /// <summary>Whether the two differ.</summary>
    public bool IsExistsData(Unit_SkillUseControlData other) =>
        slotPriorityIndex != other.slotPriorityIndex
        || skillCondition_Main.IsExistsData(other.skillCondition_Main)
        || skillCondition_Sub.IsExistsData(other.skillCondition_Sub);

    /// <summary>
    /// The chain skill shares the main skill's object, so a change to one applies to both. Any
    /// other skill type has no conditions and gives null.
    /// </summary>
    public SkillUseConditionData? GetSkillConditionData(ESkillEnumType inType) =>
        inType switch
        {
            ESkillEnumType.Main or ESkillEnumType.ChainSkill => skillCondition_Main,
            ESkillEnumType.Sub => skillCondition_Sub,
            _ => null,
        };

    /// <summary>
    /// The pattern is false for null as well, so a skill type without conditions counts as one that
    /// uses none.
    /// </summary>
    public bool IsUsingConditionData(ESkillEnumType inType) => GetSkillConditionData(inType) is { isEnable: true };

    /// <summary>The hero doesn't simply use the main skill first, and each as soon as it can.</summary>
    public bool IsUsingAnything => slotPriorityIndex != 0 || skillCondition_Main.isEnable || skillCondition_Sub.isEnable;

    /// <summary>
    /// The three properties are optional here; one that is missing leaves the current value in
    /// place.
    /// </summary>
    internal void SetData(JsonElement text)
    {
        if (text.TryGetProperty("Main", out var main))
            skillCondition_Main.SetData(main);
        if (text.TryGetProperty("Sub", out var sub))
            skillCondition_Sub.SetData(sub);
        // The limit is exclusive, so the chain skill and whatever is numbered above it can't be
        // the first choice; a negative number is refused too.
        if (text.TryGetProperty("SkillPriorityIdx", out var first))
            slotPriorityIndex = TacticsText.Below((int)ESkillEnumType.ChainSkill, first.Whole());
    }

    internal void OutData(Utf8JsonWriter text, string name)
    {
        text.WriteStartObject(name);
        skillCondition_Main.OutData(text, "Main");
        skillCondition_Sub.OutData(text, "Sub");
        text.WriteNumber("SkillPriorityIdx", slotPriorityIndex);
        text.WriteEndObject();
    }
}

/// <summary>How a team chooses its next skill while it follows no sequence.</summary>
public sealed class PVP_BasicAIData
{
    /// <summary>Seconds between two skills.</summary>
    public int skillRemainTime = 3;

    /// <summary>By team slot; rank 0 is tried first, and from rank 3 on none.</summary>
    public readonly int[] unitCollectSkillPriorityIndex = [0, 1, 2, 3];

    /// <summary>Leader, two partners, tag hero.</summary>
    public readonly Unit_SkillUseControlData[] unitSkillUseControlData = [new(), new(), new(), new()];

    public void SetDefault() => SetData(new PVP_BasicAIData());

    /// <summary>
    /// The tag hero takes the last entry whatever its enum number is, while the three fighters use
    /// their enum number as the index. The array's order must therefore follow the enum. Other
    /// slots give null, and TacticsPlayer.ChooseFor then reserves nothing.
    /// </summary>
    public Unit_SkillUseControlData? GetUnitSkillUseControlData(ETeamSlotType inSlot) =>
        inSlot switch
        {
            ETeamSlotType.TeamSlot_TagForLeader => unitSkillUseControlData[^1],
            >= ETeamSlotType.TeamSlot_Leader and <= ETeamSlotType.TeamSlot_Secondary_2 => unitSkillUseControlData[(int)inSlot],
            _ => null,
        };

    /// <summary>
    /// Copies into the existing arrays and hero objects, so references to them stay valid and
    /// nothing is shared with the source.
    /// </summary>
    public void SetData(PVP_BasicAIData other)
    {
        skillRemainTime = other.skillRemainTime;
        other.unitCollectSkillPriorityIndex.CopyTo(unitCollectSkillPriorityIndex, 0);
        foreach (var (own, others) in unitSkillUseControlData.Zip(other.unitSkillUseControlData))
            own.SetData(others);
    }

    /// <summary>Whether the two differ.</summary>
    public bool IsExistsData(PVP_BasicAIData other) =>
        skillRemainTime != other.skillRemainTime
        || !unitCollectSkillPriorityIndex.SequenceEqual(other.unitCollectSkillPriorityIndex)
        || unitSkillUseControlData.Zip(other.unitSkillUseControlData).Any(pair => pair.First.IsExistsData(pair.Second));

    /// <summary>
    /// The keys count from 1: index 0 gives UnitSkillControlData_1, and index 3, the tag hero,
    /// gives UnitSkillControlData_4.
    /// </summary>
    static string HeroKey(int index) => $"UnitSkillControlData_{index + 1}";

    /// <summary>
    /// RemainTime and PriorityIdx must be present or the whole text counts as damaged. A hero
    /// without an entry keeps its current settings.
    /// </summary>
    public void SetData(JsonElement text)
    {
        skillRemainTime = text.GetProperty("RemainTime").Whole();
        // A list with fewer entries than slots leaves the later slots at their current rank, and
        // surplus entries are dropped.
        foreach (var (slot, rank) in text.GetProperty("PriorityIdx").List().Take(unitCollectSkillPriorityIndex.Length).Index())
            unitCollectSkillPriorityIndex[slot] = rank;
        foreach (var (i, hero) in unitSkillUseControlData.Index())
            if (text.TryGetProperty(HeroKey(i), out var heroText))
                hero.SetData(heroText);
    }

    public void OutData(Utf8JsonWriter text)
    {
        text.WriteStartObject("BasicAI");
        text.WriteNumber("RemainTime", skillRemainTime);
        text.WriteList("PriorityIdx", unitCollectSkillPriorityIndex);
        foreach (var (i, hero) in unitSkillUseControlData.Index())
            hero.OutData(text, HeroKey(i));
        text.WriteEndObject();
    }
}

/// <summary>A fixed order of skills.</summary>
public sealed class PVP_SkillSequenceData
{
    /// <summary>
    /// The shortest and longest wait bound what is read from a text; the usual wait is what
    /// SetDefault gives to a step.
    /// </summary>
    const int ShortestWait = 1,
        UsualWait = 3,
        LongestWait = 5;

    public sealed class SequenceParam
    {
        public bool isEnable;
        public ESkillArrayType skillArrayType;

        /// <summary>Seconds to wait before it.</summary>
        public int skillRemainTime;

        public SequenceParam() { }

        public SequenceParam(SequenceParam other) => Copy(other);

        /// <summary>
        /// The order is that of the stored text: switch, skill, wait. SetData reads by position,
        /// and IsExistsData compares the same numbers, so a new field belongs at the end and in the
        /// reader as well.
        /// </summary>
        internal int[] Numbers => [isEnable ? 1 : 0, (int)skillArrayType, skillRemainTime];

        public void SetDefault() => Copy(new SequenceParam { skillRemainTime = UsualWait });

        public void Copy(SequenceParam other)
        {
            isEnable = other.isEnable;
            skillArrayType = other.skillArrayType;
            skillRemainTime = other.skillRemainTime;
        }
    }

    /// <summary>
    /// Starts with a full set of steps, since reading a text fills existing steps and adds none.
    /// </summary>
    public readonly List<SequenceParam> sequenceList =
    [
        .. Enumerable.Range(0, PVP_SKILL_SEQUENCE_MAX_COUNT).Select(_ => new SequenceParam()),
    ];
    public SkillSequenceApplyType applyType;

    /// <summary>
    /// Fills the list up first, because SetData may have copied a shorter one. Afterwards step i
    /// names skill number i and is switched off, so TacticsPlayer.Load finds no step to play and
    /// the team goes by its ranks.
    /// </summary>
    public void SetDefault()
    {
        while (sequenceList.Count < PVP_SKILL_SEQUENCE_MAX_COUNT)
            sequenceList.Add(new SequenceParam());
        foreach (var (i, step) in sequenceList.Index())
        {
            step.SetDefault();
            step.skillArrayType = (ESkillArrayType)i;
        }
        applyType = SkillSequenceApplyType.PlayOnce;
    }

    /// <summary>-1 when no step names the skill.</summary>
    public int GetSequenceIndex(ESkillArrayType inType) => sequenceList.FindIndex(step => step.skillArrayType == inType);

    /// <summary>
    /// Turns the hero's slot and the kind of skill into the single value that steps store, then
    /// searches for that.
    /// </summary>
    public int GetSequenceIndex(ETeamSlotType inSlot, ESkillEnumType inSkill) =>
        GetSequenceIndex(UGameStatices.ConvertSkillArrayType(inSlot, inSkill));

    public void SetData(PVP_SkillSequenceData other)
    {
        // The copies are made before the list is cleared, so passing the object to itself doesn't
        // empty it. Each step becomes a new object, which keeps later edits of one sequence out of
        // the other.
        var copies = other.sequenceList.ConvertAll(step => new SequenceParam(step));
        sequenceList.Clear();
        sequenceList.AddRange(copies);
        applyType = other.applyType;
    }

    /// <summary>Whether the two differ.</summary>
    public bool IsExistsData(PVP_SkillSequenceData other) =>
        applyType != other.applyType
        || !sequenceList.SelectMany(step => step.Numbers).SequenceEqual(other.sequenceList.SelectMany(step => step.Numbers));

    static string StepKey(int index) => $"Seq_{index + 1}";

    /// <summary>
    /// ApplyType and the steps are optional. The loop runs over the existing steps, so keys beyond
    /// the current count are never looked at.
    /// </summary>
    public void SetData(JsonElement text)
    {
        if (text.TryGetProperty("ApplyType", out var type))
            applyType = (SkillSequenceApplyType)TacticsText.Below((int)SkillSequenceApplyType.Max, type.Whole());
        foreach (var (i, step) in sequenceList.Index())
        {
            if (!text.TryGetProperty(StepKey(i), out var stepText))
                continue;
            // The text "1,-1,9" switches the step on, stores skill number -1 and cuts the wait to
            // 5. Here -1 is accepted as a skill, unlike in the other enum checks.
            var numbers = stepText.List();
            step.isEnable = numbers[0] == 1;
            // With only one number in the list, the step keeps its skill and its wait.
            if (numbers is [_, var skill, ..])
                step.skillArrayType = (ESkillArrayType)TacticsText.Below((int)ESkillArrayType.Max, skill, lowest: -1);
            // A wait out of range is pulled to the nearest bound, where a skill out of range makes
            // the whole text count as damaged.
            if (numbers is [_, _, var wait, ..])
                step.skillRemainTime = Math.Clamp(wait, ShortestWait, LongestWait);
        }
    }

    public void OutData(Utf8JsonWriter text)
    {
        text.WriteStartObject("SkillSeq");
        text.WriteNumber("ApplyType", (int)applyType);
        foreach (var (i, step) in sequenceList.Index())
            text.WriteList(StepKey(i), step.Numbers);
        text.WriteEndObject();
    }
}

/// <summary>How a versus team uses its skills. The server keeps it as text, and hands that to the team's opponents.</summary>
public sealed class PVP_TacticsData
{
    /// <summary>The type of its team.</summary>
    public byte id;
    /// <summary>
    /// Both parts are created once and only ever filled, so code that holds a reference to one sees
    /// later changes.
    /// </summary>
    public readonly PVP_BasicAIData basicAIData = new();
    public readonly PVP_SkillSequenceData skillSequenceData = new();

    /// <summary>The id stays.</summary>
    public void SetDefault()
    {
        basicAIData.SetDefault();
        skillSequenceData.SetDefault();
    }

    /// <summary>
    /// With the flag set, the tactics of one team can be copied to another without taking over its
    /// id.
    /// </summary>
    public void SetData(PVP_TacticsData other, bool inIgnoreUpdateTacticsID = false)
    {
        if (!inIgnoreUpdateTacticsID)
            id = other.id;
        basicAIData.SetData(other.basicAIData);
        skillSequenceData.SetData(other.skillSequenceData);
    }

    /// <summary>Whether the two differ in more than their ids.</summary>
    public bool IsExistsData(PVP_TacticsData other) =>
        basicAIData.IsExistsData(other.basicAIData) || skillSequenceData.IsExistsData(other.skillSequenceData);

    /// <summary>What the text doesn't name stays as it is. Another player may have written it: a damaged one gives the defaults.</summary>
    public void SetData(string? text)
    {
        // Leaves the current values alone. TacticsPlayer.Load sets the defaults beforehand, so a
        // team without a text plays by those.
        if (string.IsNullOrEmpty(text))
            return;
        // The parts are filled one after another, so a failure halfway leaves some already
        // changed; the reset in the handler replaces these too. The id is read last, so a failure
        // in either part leaves the old one.
        try
        {
            using var document = JsonDocument.Parse(text);
            var main = document.RootElement.GetProperty("Main");
            basicAIData.SetData(main.GetProperty("BasicAI"));
            skillSequenceData.SetData(main.GetProperty("SkillSeq"));
            id = (byte)main.GetProperty("id").Whole();
        }
        catch (Exception e) when (TacticsText.IsDamage(e))
        {
            Log.Warn($"Damaged tactics give way to the defaults: {e.Message}");
            SetDefault();
        }
    }

    public string OutData()
    {
        using var bytes = new MemoryStream();
        // The inner block must end before the bytes are taken: the writer buffers its output and
        // passes the rest to the stream when it is disposed.
        using (var text = new Utf8JsonWriter(bytes))
        {
            text.WriteStartObject();
            text.WriteStartObject("Main");
            text.WriteNumber("id", id);
            basicAIData.OutData(text);
            skillSequenceData.OutData(text);
            text.WriteEndObject();
            text.WriteEndObject();
        }
        return Encoding.UTF8.GetString(bytes.ToArray());
    }
}

/// <summary>The values of a tactics text. A list is a string of whole numbers with commas between them.</summary>
static class TacticsText
{
    /// <summary>
    /// Goes through double so that a number written as 3.0 is accepted; a fraction is cut off, so
    /// 3.9 gives 3. A value that isn't a number throws InvalidOperationException, which IsDamage
    /// covers.
    /// </summary>
    public static int Whole(this JsonElement number) => (int)number.GetDouble();

    /// <summary>
    /// The text "0,1,2,3" gives four numbers. An entry that isn't a whole number throws
    /// FormatException and one too large for an int throws OverflowException; both count as damage.
    /// </summary>
    public static int[] List(this JsonElement list) =>
        Array.ConvertAll((list.GetString() ?? "").Split(','), entry => int.Parse(entry, CultureInfo.InvariantCulture));

    /// <summary>
    /// The invariant culture keeps the text the same on every device, whatever its language, and
    /// matches what List parses.
    /// </summary>
    public static void WriteList(this Utf8JsonWriter text, string name, IEnumerable<int> numbers) =>
        text.WriteString(name, string.Join(',', numbers.Select(number => number.ToString(CultureInfo.InvariantCulture))));

    /// <summary>For numbers that stand for a member of an enumeration.</summary>
    public static int Below(int limit, int number, int lowest = 0) =>
        number >= lowest && number < limit ? number : throw new FormatException($"{number} is out of range.");

    /// <summary>
    /// These are what parsing, a missing property, a value of the wrong kind or an unusable number
    /// raise. An exception of another type isn't caught and reaches the caller of
    /// PVP_TacticsData.SetData.
    /// </summary>
    public static bool IsDamage(Exception e) =>
        e
            is JsonException
                or KeyNotFoundException
                or InvalidOperationException
                or FormatException
                or OverflowException
                or ArgumentException;
}
