/*
 * Collects what happens in a simulated fight as finished sentences and draws the newest few over
 * the game. The static register methods work without a simulator: they hand the event to the
 * living instance and do nothing when there is none. AddBattleLog then asks the filter about the
 * attacker, lets a GameMaster_BattleLog turn both pawns into text and appends it to
 * battleLogMessages, from which OnOverlay draws. A line keeps names, slots and keys rather than
 * the pawns, so it can be read after they are gone.
 */
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Simulator;

/// <summary>The simulator's log of what happens in the fight.</summary>
public sealed partial class GameMaster
{
    const int MostLines = 9999,
        ShownLines = 4,
        LineHeight = 20;

    /// <summary>Without it only the attackers of the three lists are logged.</summary>
    public bool isBattleLogUnitFilterAll;

    // Heroes by their numbers; monsters by their unique key and their count key, as "3-12".
    public List<long> battleLogUnitFilterLocalRemote = [],
        battleLogUnitFilterMatchRemote = [];
    /// <summary>
    /// An entry has to equal the text that IsEnableBattleLogTarget builds, character for character:
    /// "3-1" does not cover "3-12".
    /// </summary>
    public List<string> battleLogUnitFilterMonster = [];

    /// <summary>The newest last.</summary>
    public List<GameMaster_BattleLog> battleLogMessages { get; } = [];

    public static void RegisterBattleLog(APawn? attacker, APawn? target, string message, bool hasBackground, Color background) =>
        Instance?.AddBattleLog(attacker, target, message, hasBackground, background);

    public static void RegisterBattleLog_NormalAttack(APawn? attacker, APawn? target, string message) =>
        RegisterBattleLog(attacker, target, message, true, new Color(0, 1, 0));

    public static void RegisterBattleLog_Skill(APawn? attacker, APawn? target, string message) =>
        RegisterBattleLog(attacker, target, message, true, GameMaster_BattleLog.colorOrange);

    /// <summary>Costs nothing outside the simulator.</summary>
    public static void RegisterDamage(APawn? attacker, APawn target, float damage, bool isSkill)
    {
        // Checked before the text is made, so a hit in an ordinary battle formats no string.
        if (Instance == null)
            return;
        // N0 rounds to a whole number and groups digits by the current culture: 1234.6 becomes
        // "1,235" where the comma is the separator.
        var message = $"{damage:N0} 피해";
        if (isSkill)
            RegisterBattleLog_Skill(attacker, target, message);
        else
            RegisterBattleLog_NormalAttack(attacker, target, message);
    }

    public void AddBattleLog(APawn? attacker, APawn? target, string message, bool hasBackground, Color background)
    {
        // The filter looks at the attacker and not at the target. An event without an attacker
        // therefore passes only while isBattleLogUnitFilterAll is on.
        if (!isBattleLogUnitFilterAll && !IsEnableBattleLogTarget(attacker))
            return;
        var line = new GameMaster_BattleLog();
        line.SetData(attacker, target, message, hasBackground, background);
        battleLogMessages.Add(line);
        // Each call adds one line, so taking one away is enough to hold the limit.
        if (battleLogMessages.Count > MostLines)
            battleLogMessages.RemoveAt(0);
    }

    /// <summary>
    /// A hero is sought in the list of its own side, so the same number can be logged for one side
    /// and not for the other. Null, a hero without NetUnitData and other kinds of pawn are not
    /// enabled.
    /// </summary>
    public bool IsEnableBattleLogTarget(APawn? inPawn) =>
        inPawn switch
        {
            ARemotePawn { NetUnitData: { } unit } hero => (
                hero.IsLocalPlayer ? battleLogUnitFilterLocalRemote : battleLogUnitFilterMatchRemote
            ).Contains(unit.unitNo),
            AMonsterPawn monster => battleLogUnitFilterMonster.Contains($"{monster.spawnUniqueKey}-{monster.spawnCountKey}"),
            _ => false,
        };

    /// <summary>The newest lines, above the skills.</summary>
    public override void OnOverlay()
    {
        if (!isShowDebugLogViewMenu || UDebuggingGUI.IsScreenCovered)
            return;
        // Leaves 150 free below the block. At a height of 1080 the rows start at 850, 870, 890 and
        // 910, and the last ends at 930.
        var top = Graphics.Height - 150 - ShownLines * LineHeight;
        // TakeLast keeps the order, so the newest line is the lowest. With fewer than four lines
        // the rows fill from the top.
        foreach (var (i, line) in battleLogMessages.TakeLast(ShownLines).Index())
        {
            // The tint is quartered below to make a dark backing for the text: orange (1, 0.5, 0)
            // turns into (0.25, 0.125, 0).
            var tint = line.isEnableBackgroundColor ? line.backgroundColor : Color.Black;
            var style = Overlay.Style("Label") with { Fill = new Color(tint.R / 4, tint.G / 4, tint.B / 4, 0.7f) };
            Overlay.Label(new ScreenRect(280, top + i * LineHeight, 720, LineHeight), line.message, style);
        }
    }
}

public sealed class GameMaster_BattleLogData
{
    public int skillActivityID;
}

/// <summary>One line of the simulator's log.</summary>
public sealed class GameMaster_BattleLog
{
    /// <summary>One side of an event: a hero has a slot, a monster its two keys.</summary>
    public sealed record Party(
        string Name = "",
        ESpawnActorType SpawnType = default,
        ETeamSlotType TeamSlotType = ETeamSlotType.TeamSlot_INVALID,
        int UniqueID = 0,
        int SpawnCountKey = 0
    );

    // For CreateColorText.
    public const string colorStringRed = "red",
        colorStringYellow = "yellow",
        colorStringCyan = "cyan",
        colorStringOrange = "orange";

    public static readonly Color colorOrange = new(1, 0.5f, 0);

    public Party attacker { get; private set; } = new();
    public Party target { get; private set; } = new();
    public string message { get; private set; } = "";
    public DateTime time { get; private set; } = DateTime.Now;
    public bool isEnableBackgroundColor { get; private set; }
    public Color backgroundColor { get; private set; } = Color.Black;

    /// <summary>
    /// Fills the line once, from the pawns as they are now. The time and both sides must be set
    /// before the message, which is put together from them.
    /// </summary>
    public void SetData(APawn? inAttackerPawn, APawn? inTargetPawn, string inMessage, bool hasBackground, Color background)
    {
        time = DateTime.Now;
        isEnableBackgroundColor = hasBackground;
        backgroundColor = background;
        attacker = Describe(inAttackerPawn, "-");
        target = Describe(inTargetPawn, " - ");
        // The wording follows from which sides exist; without either the text is empty, whatever
        // inMessage says. A leader A of the own side who hits monster B with the keys 3 and 12
        // gives "[A (자신-리더)]님이 [B (3-12)]님에게 …" after the time.
        message = (inAttackerPawn, inTargetPawn) switch
        {
            (null, null) => "",
            (_, null) => $"[{time}]: [{attacker.Name}]님이 {inMessage}",
            (null, _) => $"[{time}]: [{target.Name}]님의 {inMessage}",
            _ => $"[{time}]: [{attacker.Name}]님이 [{target.Name}]님에게 {inMessage}",
        };
    }

    /// <summary>
    /// heroDash stands between a hero's side and slot, and differs for attacker and target. A null
    /// pawn gives an empty Party with an invalid slot; a pawn without a UnitTable keeps its
    /// brackets but has no name before them.
    /// </summary>
    static Party Describe(APawn? pawn, string heroDash)
    {
        var name = pawn?.UnitTable?.GetUnitName();
        return pawn switch
        {
            null => new(),
            ARemotePawn hero => new(
                $"{name} ({GetSpawnTypeLabel(hero.InGameSpawnType)}{heroDash}{GetTeamSlotTypeLabel(hero.TeamSlotType)})",
                hero.InGameSpawnType,
                hero.TeamSlotType
            ),
            AMonsterPawn monster => new(
                $"{name} ({monster.spawnUniqueKey}-{monster.spawnCountKey})",
                ESpawnActorType.SPawn_Monster,
                UniqueID: monster.spawnUniqueKey,
                SpawnCountKey: monster.spawnCountKey
            ),
            _ => new($"{name} (Unknown)"),
        };
    }

    public static string GetSpawnTypeLabel(ESpawnActorType inSpawnActorType) =>
        inSpawnActorType switch
        {
            ESpawnActorType.SPawn_Monster => "몬스터",
            ESpawnActorType.Spawn_LocalRemote => "자신",
            ESpawnActorType.Spawn_MatchRemote => "상대방",
            _ => "None",
        };

    /// <summary>
    /// A slot without a label of its own shows the name of its enum value.
    /// </summary>
    public static string GetTeamSlotTypeLabel(ETeamSlotType inTeamSlotType) =>
        inTeamSlotType switch
        {
            ETeamSlotType.TeamSlot_Leader => "리더",
            ETeamSlotType.TeamSlot_Secondary_1 => "Second_1",
            ETeamSlotType.TeamSlot_Secondary_2 => "Second_2",
            ETeamSlotType.TeamSlot_TagForLeader => "태그",
            _ => $"{inTeamSlotType}",
        };

    public static string GetSkillApplyPercentString(int default_value) => $"(기본적중:{default_value})";

    /// <summary>
    /// The text puts the total first although the parameters begin with the base value: (5, 12, 40)
    /// gives "(총적중:12 / 기본:5 / 주사위굴림:40)".
    /// </summary>
    public static string GetSkillApplyPercentString(int default_value, int total_value, int random_value) =>
        $"(총적중:{total_value} / 기본:{default_value} / 주사위굴림:{random_value})";

    public static string CreateColorText(string color, string content) => $"<color={color}>{content}</color>";
}
