/*
 * Draws the developer's overlay for a simulated stage: buttons that change scenes or reset skills,
 * battle figures, and labels over monsters. OnOverlay is the entry and draws the parts that
 * GameMaster's switches turn on. A button is drawn and asked for its press in the same call, so
 * the layout and the actions stand together in the conditions. The toggles kept in fields decide
 * which boxes appear. SimulatorPanel holds the measures and helpers that do not depend on the kind
 * of battle.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Client.Simulator.GameMaster;
using static Kestrin.Client.Simulator.SimulatorPanel;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Simulator;

/// <summary>What the panels of both simulated battles are made of.</summary>
static class SimulatorPanel
{
    public const float Left = 50;

    /// <summary>The panel and the frame rate have fixed places, so the HUD's widgets that would lie below them stand beside these.</summary>
    public static readonly Vector3 besidePanel = new(234, 0, 0),
        belowFrameRate = new(0, -28, 0);

    /// <summary>
    /// The shift is added to the current position, so a second call moves the widgets again.
    /// Missing widgets are skipped.
    /// </summary>
    public static void Move(Vector3 way, params ReadOnlySpan<Transform?> widgets)
    {
        foreach (var widget in widgets)
            widget?.LocalPosition += way;
    }

    /// <summary>
    /// Rich text must be on, because the boxes show lines coloured with tags.
    /// </summary>
    public static OverlayStyle BoxStyle => Overlay.Style("Box") with { RichText = true, Alignment = Pivot.TopLeft };

    public static bool Pressed(float top, string text) => Overlay.Button(new ScreenRect(Left, top, 200, 30), text);

    /// <summary>
    /// Does nothing without running battle data or once the battle is over. Empty places in the
    /// party and heroes without a skill system are passed over.
    /// </summary>
    public static void ResetCoolTimes(ARemotePawn?[] party)
    {
        if (UInGamePlayerData.instance is { IsGameplayOver: false })
            foreach (var hero in party)
                hero?.MySkillSystemForRemote?.InitAllSkillCoolTime();
    }
}

/// <summary>The developer's buttons and figures over a simulated stage.</summary>
public sealed partial class UGamePlayInfo_AdventureSimulation
{
    /// <summary>
    /// The log and the recount share one box, so DrawStatistics switches one off whenever it
    /// toggles the other.
    /// </summary>
    bool isShowStageClearType,
        isShowBattleLog,
        isShowBattleRecount;

    public override void OnOverlay()
    {
        // Without a simulator, or while something covers the screen, nothing is drawn and so no
        // button can be pressed.
        if (GameMaster.Instance is not { } simulator || UDebuggingGUI.IsScreenCovered)
            return;
        if (simulator.isShowDebugGameMenu)
            DrawMenu();
        if (simulator.isShowDebugLogViewMenu)
            DrawStatistics();
        if (simulator.nShowDebugMonsterNameType != MonsterLabel.None)
            DrawRemoteName(simulator.nShowDebugMonsterNameType);
    }

    void DrawMenu()
    {
        if (Pressed(100, "처음부터 다시 시작"))
            SwitchTo(Tables.GetStageScene(FirstScene), goesOn: false);
        if (Pressed(130, "현재 씬 다시 시작"))
            SwitchTo(StageSceneTable, goesOn: false);
        // Counts back from the current scene, or from the first one if none is loaded. Both
        // restarts pass false for goesOn, while the moves to a neighbouring scene pass true.
        if (Pressed(160, "이전 씬으로 이동"))
            SwitchTo(GetPrevStageScene(StageSceneTable?.id ?? FirstScene, isCheckValid: true), goesOn: true);
        if (Pressed(190, "다음 씬으로 이동"))
            SwitchTo(GetNextStageScene(isCheckValid: true), goesOn: true);
        if (Pressed(250, "스킬 쿨타임 초기화"))
            ResetCoolTimes(GetLocalGameplayingRemotes());
        // The button is the last operand, so it is neither drawn nor pressable unless the stage is
        // over and the leader is dead.
        if (Stage is { IsGameplayOver: true } && LeaderRemotePawn is { IsDeath: true } && Pressed(280, "부활"))
            OnGUI_RevivePlayer();
        if (Pressed(315, "클리어 조건 보기"))
            isShowStageClearType = !isShowStageClearType;
        if (isShowStageClearType)
            Overlay.Box(new ScreenRect(Left, 345, 300, 110), Conditions(), BoxStyle);
    }

    /// <summary>
    /// Lists the three conditions of the stage, or a notice if it has no row, and adds a yellow
    /// line once the stage is cleared.
    /// </summary>
    string Conditions()
    {
        var text = StageRow is { } row ? string.Join('\n', Enumerable.Range(0, 3).Select(Line)) : "stageEnterTable이 없음\n";
        return isStageClear ? $"{text}\n\n{Yellow("[스테이지 클리어]")}" : text;

        static string Yellow(string text) => GameMaster_BattleLog.CreateColorText(GameMaster_BattleLog.colorStringYellow, text);

        string Line(int i)
        {
            // The conditions are single bits: i of 0, 1, 2 gives 1, 2, 4. With clearTypeData at 5,
            // the first and third lines turn yellow.
            var star = (STAGE_CLEAR_TYPE_ORDER)(1 << i);
            var line = $"{i + 1}. {StageRow?.GetStageClearTypeDesc(star)}";
            return clearTypeData.HasFlag(star) ? Yellow(line) : line;
        }
    }

    void DrawStatistics()
    {
        const float x = Graphics.Width - 350;
        if (Overlay.Button(new ScreenRect(x, 100, 160, 30), "전투 기록 보기"))
        {
            isShowBattleLog = !isShowBattleLog;
            isShowBattleRecount = false;
        }
        if (Overlay.Button(new ScreenRect(x + 170, 100, 160, 30), "Recount"))
        {
            isShowBattleRecount = !isShowBattleRecount;
            isShowBattleLog = false;
        }
        if (!isShowBattleLog && !isShowBattleRecount)
            return;
        var text = isShowBattleLog ? Totals() : Recount();
        // The box grows with its text but is never lower than 300.
        Overlay.Box(new ScreenRect(x, 135, 300, Math.Max(300, Overlay.Measure(text, BoxStyle).Y)), text, BoxStyle);
    }

    /// <summary>
    /// These are the sums kept in the shared battle log; Recount instead adds up the figures that
    /// the heroes carry themselves.
    /// </summary>
    static string Totals()
    {
        var log = Player.gameplayBattleLog;
        return $"""
            total_attack : {log.total_attack}
            total_damage : {log.total_damage}
            total_healing : {log.total_healing}
            total_vamp_damage : {log.total_vamp_damage}
            total_shield_invincible : {log.total_shield_invincible}
            total_shield_hp : {log.total_shield_hp}
            total_shield_dmg_reflection : {log.total_shield_dmg_reflection}
            total_cool_subt : {log.total_cool_subt}
            total_cool_acc : {log.total_cool_acc}
            total_cool_add : {log.total_cool_add}
            total_cool_deacc : {log.total_cool_deacc}
            total_bufftime_add : {log.total_bufftime_add}
            total_debufftime_add : {log.total_debufftime_add}
            total_my_uncontrol : {log.total_my_uncontrol}
            total_my_uncontrol_no_brake : {log.total_my_uncontrol_no_brake}
            total_enemy_uncontrol : {log.total_enemy_uncontrol}
            total_enemy_uncontrol_no_brake : {log.total_enemy_uncontrol_no_brake}
            """;
    }

    string Recount()
    {
        // OfType also drops empty places, so the sums and lines below need no null checks.
        var party = GetLocalRemotes().OfType<ARemotePawn>().ToList();
        var attack = party.Sum(hero => hero.LogTotalAttack);
        var heal = party.Sum(hero => hero.LogTotalHeal);
        var heroes = party.Select(hero =>
            $"{hero.TeamSlotType} : {hero.UnitTable?.GetUnitName()}\n"
            + $"Total Attack : {Share(hero.LogTotalAttack, attack)}\n"
            + $"Total Heal : {Share(hero.LogTotalHeal, heal)}\n\n"
        );
        return $"{string.Concat(heroes)}[Team Total Damage : {attack:N0}\n[Team Total Heal : {heal:N0}\n\n";

        // Multiplying by 100.0 first keeps the division from being cut to whole numbers: 250 of
        // 1000 gives 25.0. A total of 0 is answered with 0 before any division.
        static string Share(long own, long all) => $"{own:N0} ({(all == 0 ? "0" : $"{100.0 * own / all:0.0}")}%)";
    }

    void DrawRemoteName(MonsterLabel detail)
    {
        var style = Overlay.Style("Button") with { RichText = true };
        var camera = localCamera?.Below<Camera>();
        foreach (var monster in SceneSpawnMonsters)
        {
            // Passes over empty entries, dead monsters and those without stats, so stat can be
            // read freely below.
            if (monster is not { IsDeath: false, MyActorStat: { } stat })
                continue;
            // The first match wins, so a gigantes monster that is also a boss is marked as
            // gigantes.
            var grade =
                monster.IsGigantesMonster ? "[거인] "
                : monster.IsBossMonster ? "[보스] "
                : monster.IsEliteMonster ? "[엘리트] "
                : "";
            // The health line is always there. Health shows nothing else, KeysNameAndHealth puts
            // the keys and the name above it, and other values add just the name.
            var text =
                (detail == MonsterLabel.KeysNameAndHealth ? $"({monster.spawnUniqueKey}-{monster.spawnCountKey})\n" : "")
                + (detail != MonsterLabel.Health ? $"{grade}{monster.UnitTable?.GetUnitName()}\n" : "")
                + $"(HP:[{stat.Union_HealthRatio * 100:0.00}%] {stat.Union_HealthPoint}/{stat.Union_HealthPointMax})";
            // Without a camera the point is all zeros, and its depth of 0 fails the test for being
            // in sight.
            var seen = camera?.WorldToScreen(monster.ActorCenterPosition) ?? default;
            var isInSight = seen is { Z: > 0, X: >= 0 and <= Graphics.Width, Y: >= 0 } && seen.Y <= Graphics.Height;
            // The height is turned over because the overlay counts down from the top: at a height
            // of 720, a point at 700 is drawn at 20. Monsters out of sight get their label in the
            // top left corner.
            var place = isInSight ? new Vector2(seen.X, Graphics.Height - seen.Y) : Vector2.Zero;
            var size = Overlay.Measure(text, style);
            // The button serves as a background for the text; its press is ignored.
            Overlay.Button(new ScreenRect(place.X, place.Y, size.X, size.Y + 10), text, style);
        }
    }
}
