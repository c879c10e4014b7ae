/*
 * Turns the JSON of an AI file into the bands, action lists, assaults and abilities that the rest
 * of the controller chooses from. ReadPatterns needs no monster; SetAI runs it first, then takes
 * the monster and drops the actions that name a skill or animation it lacks. Try and ReadAction
 * put an AIFormatException into Mistakes and let the reading go on. The order of reading matters:
 * the bands set the number of normal lists, and the lists take their ids from the running
 * nextActionID.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Builds the patterns from an AI file. What is wrong in it is left out and listed; the rest is used.</summary>
public sealed partial class AIController
{
    const int MostUncontrolAbilities = 99;

    /// <summary>A band of distances to the enemy.</summary>
    public sealed record FNearValue(float min, float max);

    /// <summary>What a monster casts on itself, some seconds after it has lost control or got it back.</summary>
    public sealed class UncontrolAbility(int id, float seconds)
    {
        public readonly int activeAbilityID = id;
        public readonly float delayTime = seconds;
        public float elapsedTime;
    }

    /// <summary>
    /// Place n here goes with place n of normalPatterns. Both ends belong to a band: with 0 to 5
    /// and 5 to 10, an enemy at 5 brings in the actions of both.
    /// </summary>
    readonly List<FNearValue> NearValues = [];
    /// <summary>
    /// Full time of each group in seconds; GlobalCools has the same length, so one index serves
    /// both.
    /// </summary>
    readonly List<float> GlobalCoolInfos = [];

    /// <summary>One list for each band.</summary>
    readonly List<List<AIActBase>> normalPatterns = [];
    readonly List<List<AIActBase>> customPatterns = [],
        randomPatterns = [];
    readonly List<AIActBase> deathActInfos = [];

    /// <summary>A wrong one leaves its place empty, so that the slots of the others stay right.</summary>
    readonly List<AssaultSession?> assaultPatterns = [];
    readonly List<UncontrolAbility> uncontrolStartAbilitys = [],
        uncontrolEndAbilitys = [];
    int assaultCount,
        customCount,
        randomCount,
        nextActionID;
    bool turnsToFocus;
    Vector3? rotateTargetAngle;

    public float searchArea { get; set; }

    /// <summary>Heroes who dash at this monster stop so much earlier.</summary>
    public float AddSkillDistance { get; private set; }
    public bool Unctrl_GlobalCoolStop { get; private set; }

    /// <summary>The highest priority first.</summary>
    public List<AIActBase> SkillInfos { get; } = [];

    /// <summary>An enemy who is farther away is given up.</summary>
    public float MaxNearValue => NearValues.Count > 0 ? NearValues[^1].max : 0;
    public List<AIFormatException> Mistakes { get; } = [];

    /// <summary>
    /// Hands out the lists themselves, not copies, so that Drop can remove from them.
    /// </summary>
    IEnumerable<List<AIActBase>> AllActionLists =>
        [
            .. normalPatterns,
            .. customPatterns,
            deathActInfos,
            SkillInfos,
            .. assaultPatterns.OfType<AssaultSession>().Select(assault => assault.ActList),
            .. randomPatterns,
        ];

    public IEnumerable<AIActBase> AllActions => AllActionLists.SelectMany(actions => actions);

    public void SetAI(JsonMap _data, UVuzuAI_Monster _myAIPawn)
    {
        ReadPatterns(_data);
        // Movement and Pawn go through this field, so it is set before they are used.
        myAIPawn = _myAIPawn;
        Movement?.isAutoFocusDirectionDefault = turnsToFocus;
        if (rotateTargetAngle is { } angles)
            Pawn.MyAnimComp?.rotateDefaultRotationAngle = angles;
        if (Pawn.LevelMonsterTable.table is { } row)
            DropMissingSkills(row.SkillCount());
        if (Pawn.MyAnimComp is { IsInitialize: true })
            DropMissingActions(Pawn.IsExistAnim);
    }

    /// <summary>All of the set-up that needs no monster.</summary>
    public void ReadPatterns(JsonMap data)
    {
        Mistakes.Clear();
        // Each value has a Try of its own: a wrong one keeps what the field held before and does
        // not stop the next.
        Try(() => searchArea = data.Decimal("SearchArea"));
        Try(() => assaultCount = data.Integer("AssaultCount"));
        Try(() => customCount = data.Integer("CustomCount"));
        Try(() => randomCount = data.Integer("RandomCount"));
        Try(() => AddSkillDistance = data.Decimal("AddSkillDistance"));
        Try(() => turnsToFocus = data.Integer("IgnoreRotationDefault") == 0);
        Try(() =>
            rotateTargetAngle = data.Items("DefaultRotateTargetAngle") is { Count: 3 } angles
                ? new Vector3(angles.Decimal(0), angles.Decimal(1), angles.Decimal(2))
                : null
        );
        ReadBands(data);
        ReadGlobalCools(data);

        // Ids follow the order of reading: with 3 bands the first action gets 4. They are the keys
        // of the cooldown tables, so moving a list changes the ids after it.
        nextActionID = NearValues.Count + 1;
        normalPatterns.Clear();
        // A band whose list is missing or wrong still adds an empty one, so the places match
        // NearValues: Range1 is at 0.
        for (var n = 1; n <= NearValues.Count; n++)
            normalPatterns.Add(ByPriority(ReadActions(data, $"Range{n}")));
        customPatterns.Clear();
        customPatterns.AddRange(Numbered(data, "Custom", customCount).Select(key => ReadActions(data, key)));
        deathActInfos.Clear();
        deathActInfos.AddRange(ReadActions(data, "DeathAct"));
        SkillInfos.Clear();
        SkillInfos.AddRange(ByPriority(ReadActions(data, "Skill", isSkill: true)));
        assaultPatterns.Clear();
        assaultPatterns.AddRange(Numbered(data, "Assault", assaultCount).Select(key => ReadAssault(data, key)));
        randomPatterns.Clear();
        randomPatterns.AddRange(Numbered(data, "Random", randomCount).Select(key => ReadActions(data, key, sharesID: true)));
        ReadUncontrolAbilities(data, "Unctrl_Start_Apply", uncontrolStartAbilitys);
        ReadUncontrolAbilities(data, "Unctrl_End_Apply", uncontrolEndAbilitys);
        // Comes after the assaults are read; earlier, AssaultAt would find none and the actions of
        // that type would be dropped.
        Drop(AIActBase.Type.Assault, "Slot", "names no assault", act => AssaultAt(act.Slot) == null);
    }

    /// <summary>As <see cref="ReadPatterns"/>, and names the keys that it passes by, too.</summary>
    public void ReadStrictly(JsonMap data) => Mistakes.AddRange(AIFormat.FindUnused(data, Mistakes, () => ReadPatterns(data)));

    public void DropMissingSkills(int count) =>
        Drop(AIActBase.Type.Skill, "Slot", "names no skill of the monster", act => act.Slot < 0 || act.Slot >= count);

    public void DropMissingActions(Predicate<string> exists) =>
        Drop(AIActBase.Type.Anim, "Name", "is no action of the monster", act => !exists(act.ActName));

    /// <summary>For the checker; in a battle such actions stay, and do nothing.</summary>
    public void DropMissingGroups()
    {
        Drop(AIActBase.Type.Custom, "Slot", "names no custom list", act => customPatterns.ElementAtOrDefault(act.Slot) == null);
        Drop(AIActBase.Type.Random, "Slot", "names no random group", act => randomPatterns.ElementAtOrDefault(act.Slot) == null);
    }

    void Drop(AIActBase.Type type, string key, string reason, Predicate<AIActBase> isWrong)
    {
        // FindAll returns a new list, which lets the loop remove from the one it searched. A list
        // that loses all its actions stays in place, so slots keep their meaning.
        foreach (var actions in AllActionLists)
        foreach (var act in actions.FindAll(act => act.ActType == type && isWrong(act)))
        {
            Mistakes.Add(new(act.Source, key, reason));
            actions.Remove(act);
        }
    }

    void Try(Action read)
    {
        try
        {
            read();
        }
        catch (AIFormatException mistake)
        {
            Mistakes.Add(mistake);
        }
    }

    /// <summary>
    /// Enumerable.Range would throw on a negative count. A number that is absent leaves no gap:
    /// with Custom1 and Custom3, Custom3 gets index 1.
    /// </summary>
    static IEnumerable<string> Numbered(JsonMap data, string name, int count) =>
        Enumerable.Range(1, Math.Clamp(count, 0, short.MaxValue)).Select(n => name + n).Where(data.ContainsKey);

    /// <summary>
    /// The sort is stable, so equal priorities keep the order of the file.
    /// </summary>
    static List<AIActBase> ByPriority(List<AIActBase> actions) => [.. actions.OrderByDescending(act => act.Priority)];

    void ReadBands(JsonMap data)
    {
        NearValues.Clear();
        Try(() =>
        {
            // The count makes the next key, so reading ends at the first missing number;
            // NearValue3 without NearValue2 is not reached.
            while (data.Items($"NearValue{NearValues.Count + 1}", atLeast: 2) is { } band)
                NearValues.Add(new(band.Decimal(0), band.Decimal(1)));
        });
    }

    void ReadGlobalCools(JsonMap data)
    {
        GlobalCoolInfos.Clear();
        Try(() =>
        {
            var times = data.Items("GlobalCoolTime");
            // A missing list makes times null, and the comparison is then false. 1500 in the file
            // becomes 1.5 s.
            for (var i = 0; i < times?.Count; i++)
                GlobalCoolInfos.Add(times.Integer(i) / 1000f);
        });
        GlobalCools = new float[GlobalCoolInfos.Count];
        Try(() => Unctrl_GlobalCoolStop = data.Integer("Unctrl_GlobalCoolStop") != 0);
    }

    List<AIActBase> ReadActions(JsonMap data, string key, bool isSkill = false, bool sharesID = false)
    {
        List<AIActBase> actions = [];
        Try(() =>
        {
            var items = data.Items(key);
            // A null item uses up no id; a faulty one does, as the id is advanced before
            // ReadAction meets the mistake. Random members share one id, which is not advanced.
            for (var i = 0; i < items?.Count; i++)
                if (items[i] != null)
                    ReadAction(items, i, sharesID ? nextActionID : nextActionID++, isSkill, actions, Mistakes);
        });
        return actions;
    }

    internal static void ReadAction(
        AIArray items,
        int index,
        int id,
        bool isSkill,
        List<AIActBase> into,
        List<AIFormatException> mistakes
    )
    {
        try
        {
            var act = new AIActBase();
            // A skill's place in the file is passed on here, since ByPriority later changes its
            // index.
            act.Parse(items.Object(index), id, isSkill, isSkill ? index : 0);
            into.Add(act);
        }
        catch (AIFormatException mistake)
        {
            mistakes.Add(mistake);
        }
    }

    AssaultSession? ReadAssault(JsonMap data, string key)
    {
        AssaultSession? read = null;
        Try(() =>
        {
            if (data.Items(key, atLeast: 1) is not { } items)
                return;
            var assault = new AssaultSession();
            assault.Parse(items, ref nextActionID, Mistakes);
            // Set last, so a mistake in Parse leaves null, the empty place that assaultPatterns
            // keeps.
            read = assault;
        });
        return read;
    }

    void ReadUncontrolAbilities(JsonMap data, string name, List<UncontrolAbility> into)
    {
        into.Clear();
        Try(() =>
        {
            // The second number is in milliseconds: 500 becomes a delay of 0.5 s.
            while (into.Count < MostUncontrolAbilities && data.Items(name + (into.Count + 1), atLeast: 2) is { } entry)
                into.Add(new(entry.Integer(0), entry.Decimal(1) * 0.001f));
        });
    }
}
