using Kestrin.Engine;
using static Kestrin.Client.Battle.AIDef;

namespace Kestrin.Client.Battle;

/// <summary>The words of the AI files.</summary>
public static class AIDef
{
    public enum GazeTarget
    {
        None,
        Enemy,
        Point,
        Ally,
    }

    public enum SearchType
    {
        Front,
        Back,
        Around,
    }

    public enum SearchDistanceType
    {
        Near,
        Far,
        Random,
    }

    /// <summary>One of the three abilities of a row, counted from 1.</summary>
    public sealed record BuffInfo(int buffID, int slot);
}

/// <summary>How an ally or an escape point is chosen.</summary>
public sealed class USearchTypeData
{
    public const int AnyKey = -1;

    public int SearchDistance { get; private set; }
    public SearchType SearchType { get; private set; }

    /// <summary>An ally's spawn key or a point's id.</summary>
    public int SearchValue { get; private set; }
    public SearchDistanceType SearchDistanceType { get; private set; }

    /// <summary>1 is the nearest or the farthest, 2 the next.</summary>
    public int SearchOder { get; private set; }

    public void SetValue(JsonMap inData, string inType)
    {
        if (inData.Items(inType, atLeast: 4) is not { } search)
            return;
        SearchDistance = search.Integer(0);
        SearchType = search.Member<SearchType>(1);
        SearchValue = search.Integer(2);
        SearchDistanceType = search.Member<SearchDistanceType>(3);
        SearchOder = search.Count > 4 ? search.Integer(4) : 0;
    }

    /// <summary>Reads the one key that belongs to the kind of target: "Point", "LookAlly".</summary>
    internal void SetValueFor(JsonMap data, GazeTarget target, string prefix = "")
    {
        if (target is GazeTarget.Point or GazeTarget.Ally)
            SetValue(data, prefix + target);
    }
}

/// <summary>One action of a monster's pattern: what it does, and when it may be chosen.</summary>
public class AIActBase
{
    public enum Type
    {
        Anim,
        Skill,
        Custom,
        Assault,
        Random,
    }

    const float NoRange = -1;

    /// <summary>The key of its cool time.</summary>
    public int ID { get; private set; }
    public Type ActType { get; private set; }
    public string ActName { get; private set; } = "";

    /// <summary>A skill's slot, or the place of a custom list, an assault or a random group; from 0.</summary>
    public int Slot { get; private set; }

    /// <summary>Of the candidates with the highest priority one is drawn, by their rates.</summary>
    public int Priority { get; private set; }
    public int Rate { get; private set; }

    /// <summary>0 for no limit.</summary>
    public int UseCount { get; private set; }

    /// <summary>Seconds of the fight before it may be chosen.</summary>
    public float StartTime { get; private set; }

    /// <summary>Shares of the monster's health, from 0 to 1.</summary>
    public float HpRangeMin { get; private set; }
    public float HpRangeMax { get; private set; } = 100;

    /// <summary>Distances to its target.</summary>
    public float RangeMin { get; private set; } = NoRange;
    public float RangeMax { get; private set; } = NoRange;
    public BuffInfo? ReqBuff { get; private set; }
    public BuffInfo? LimitBuff { get; private set; }

    /// <summary>In percent, for members of custom lists and death acts; 0 is always.</summary>
    public int Chance { get; private set; }

    /// <summary>The groups that block it, and that it starts anew when it ends.</summary>
    public List<int> GlobalCools { get; } = [];
    public float CoolTime { get; private set; }
    public bool IsSkillCool { get; private set; }
    public bool IsUnCtrl_CoolStop { get; private set; }
    public bool IsDebuffCollTimeImmune { get; private set; }

    /// <summary>It can be used in spite of silence.</summary>
    public bool IsDebuffSilence { get; private set; }
    public int LoopMax { get; private set; }

    /// <summary>Seconds of rest after it.</summary>
    public float DelayTime { get; private set; }

    public GazeTarget Target { get; private set; }
    public USearchTypeData SearchData { get; } = new();
    public GazeTarget LookTarget { get; private set; }
    public USearchTypeData LookSearchData { get; } = new();
    public bool IsIgnoreRotation { get; private set; }

    /// <summary>Its place in the file's list of skills, by which the boss's bar names it.</summary>
    public int OrgIndex { get; private set; }
    public string DebugSkillName { get; private set; } = "";
    public int DebugSkillIconID { get; private set; }

    /// <summary>What it was read from.</summary>
    internal JsonMap Source { get; private set; } = null!;

    public int curUseCount { get; set; }
    public int curloopCount { get; set; }
    public bool isRemind => UseCount == 0 || curUseCount < UseCount;
    public bool isLoop => curloopCount < LoopMax;

    /// <exception cref="AIFormatException" />
    public virtual void Parse(JsonMap _data, int _id, bool _isSkill, int _orgIndex)
    {
        Source = _data;
        ID = _id;
        ActType = _data.Member<Type>("Type");
        ActName = _data.Words("Name") ?? "";
        Priority = _data.Integer("Priority");
        Rate = _data.Integer("Rate");
        UseCount = _data.Integer("UseCount");
        StartTime = DrawSeconds(_data, "StartTime");
        ReadGlobalCools(_data.Items("GlobalCool"));
        (HpRangeMin, HpRangeMax) = Window(_data, "HpRange") ?? (0, 100);
        CoolTime = _data.Integer("Cool") / 1000f;
        IsUnCtrl_CoolStop = _data.Integer("UnCtrl_CoolStop") != 0;
        LoopMax = _data.Integer("Loop");
        DelayTime = DrawSeconds(_data, "DelayTime");
        Slot = _data.Integer("Slot");
        (RangeMin, RangeMax) = Window(_data, "Range") ?? (NoRange, NoRange);
        Target = ReadTarget(_data);
        SearchData.SetValueFor(_data, Target);
        LookTarget = _data.Member<GazeTarget>("LookTarget");
        LookSearchData.SetValueFor(_data, LookTarget, "Look");
        Chance = _data.Integer("Chance");
        ReqBuff = Buff(_data, "ReqBuff");
        LimitBuff = Buff(_data, "LimitBuff");
        ReadImmunities(_data.Items("Immune"));
        IsIgnoreRotation = _data.Integer("IgnoreRotation") != 0;
        DebugSkillName = _data.Words("DebugSkillName") ?? "";
        DebugSkillIconID = _data.Integer("DebugSkillIconID");
        curUseCount = curloopCount = 0;
        IsSkillCool = _isSkill;
        OrgIndex = _orgIndex;
    }

    public bool CheckHP(float _hp) => HpRangeMin <= _hp && _hp <= HpRangeMax;

    public bool CheckReq(float _hp) => isRemind && CheckHP(_hp);

    public bool CheckRange(float _dist) => RangeMin == NoRange || RangeMax <= 0 || RangeMin <= _dist && _dist <= RangeMax;

    /// <summary>The enemy, unless the file names another.</summary>
    internal static GazeTarget ReadTarget(JsonMap data) =>
        data.Member<GazeTarget>("Target") is var target and not GazeTarget.None ? target : GazeTarget.Enemy;

    /// <summary>In whole tenths, once for each monster: those of a wave don't all strike together.</summary>
    static float DrawSeconds(JsonMap data, string key) =>
        data.Items(key, atLeast: 2) is { } bounds ? Rng.Int(bounds.Integer(0) / 100, bounds.Integer(1) / 100) / 10f : 0;

    static (float Min, float Max)? Window(JsonMap data, string key) =>
        data.Items(key) is { Count: 2 } bounds ? (bounds.Decimal(0), bounds.Decimal(1)) : null;

    static BuffInfo? Buff(JsonMap data, string key) =>
        data.Items(key, atLeast: 2) is { } buff ? new(buff.Integer(0), buff.Integer(1)) : null;

    void ReadGlobalCools(AIArray? groups)
    {
        GlobalCools.Clear();
        if (groups == null)
            GlobalCools.Add(0);
        for (var i = 0; i < groups?.Count; i++)
            GlobalCools.Add(groups.Integer(i));
    }

    void ReadImmunities(AIArray? words)
    {
        for (var i = 0; i < words?.Count; i++)
        {
            var word = words[i]?.ToString() ?? "";
            if (word.Contains("cooltime", StringComparison.OrdinalIgnoreCase))
                IsDebuffCollTimeImmune = true;
            else if (word.Contains("silence", StringComparison.OrdinalIgnoreCase))
                IsDebuffSilence = true;
        }
    }
}

/// <summary>A run to the enemy, an ally or an escape point, and the actions that may end it.</summary>
public class AssaultSession
{
    public const float DefaultApproachDist = 0.5f;

    public List<AIActBase> ActList { get; } = [];

    /// <summary>It is given up after so many seconds.</summary>
    public float DuringTime { get; private set; }
    public float Speed { get; private set; }
    public GazeTarget Target { get; private set; }
    public USearchTypeData SearchData { get; } = new();
    public GazeTarget LookTarget { get; private set; }
    public USearchTypeData LookSearchData { get; } = new();
    public float ApproachDIst { get; private set; }

    /// <summary>It holds no actions, and ends on arrival.</summary>
    public bool AssaultOnly { get; private set; }
    public string? MoveActionName { get; private set; } = "Run";

    /// <param name="mistakes">Takes those of its actions, which are then left out.</param>
    /// <exception cref="AIFormatException">The run itself is wrong.</exception>
    public virtual void Parse(AIArray _data, ref int _id, List<AIFormatException> mistakes)
    {
        var run = _data.Object(0);
        DuringTime = run.Integer("Time") / 1000f;
        Speed = run.Decimal("Speed") is var speed and > 0 ? speed : 1;
        Target = AIActBase.ReadTarget(run);
        ApproachDIst = run.Decimal("ApproachDist") is var distance and > 0 ? distance : DefaultApproachDist;
        MoveActionName = run.Words("MoveActionName");
        AssaultOnly = _data.Count == 1;
        if (AssaultOnly)
        {
            SearchData.SetValueFor(run, Target);
            LookTarget = run.Member<GazeTarget>("LookTarget");
            LookSearchData.SetValueFor(run, LookTarget, "Look");
        }
        for (var i = 1; i < _data.Count; i++)
            if (_data[i] is JsonMap)
                AIController.ReadAction(_data, i, _id++, isSkill: false, ActList, mistakes);
    }
}
