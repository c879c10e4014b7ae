using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>A party and two monsters that stand still. Styles don't count, and 500 defence halves a blow.</summary>
public abstract class CombatFixture : BattleFixture
{
    protected const int Dummy = 99001;
    protected const int FullHealth = 10000;

    int lastRow = 9000000;

    /// <summary>100 attack, no defence, no critical blows, no resist.</summary>
    protected AMonsterPawn Foe { get; private set; } = null!;

    /// <summary>The same.</summary>
    protected AMonsterPawn Other { get; private set; } = null!;

    protected static UGamePlay_BattleLog Totals => Player.gameplayBattleLog;

    protected CombatFixture()
    {
        SetClientData(EClientGameDataID.ATTR_Advantage_DamageRate, 1);
        SetClientData(EClientGameDataID.ATTR_Disadvantage_DamageRate, 1);
        SetClientData(EClientGameDataID.DAMAGE_CalcValue_PVE, 500);
        SetRow("monster", Dummy, $"health={FullHealth}; attack=100; armor=0; critical=0; resist=0", like: Mossling);
        SetRow("monster", Dummy, "passive_skill_id_1=0; passive_skill_id_2=0");
        foreach (var hero in Trio)
            SetRow("remote_stat", hero, "leader_skill_id=0");
    }

    /// <summary>Each of the three heroes has 1000 health, 200 attack, and nothing else.</summary>
    protected void Begin()
    {
        foreach (var (slot, unit) in Trio.Index())
        {
            var record = Enlist(slot, unit);
            record.health = 1000;
            record.strengthPower = 200;
            record.defencePower = 0;
            record.criticalChance = 0;
            record.resist = 0;
        }
        Enter();
        Foe = Spawn(Dummy, ahead: 8);
        Other = Spawn(Dummy, ahead: 8, right: 3);
        HoldStill();
    }

    /// <summary>
    /// A row of abilities, each as its category, kind, values and other cells: "Buff AtkUp 20 5 time_value=2000". They always take
    /// effect, last 10 s and can be cleared.
    /// </summary>
    protected int Row(params string[] abilities)
    {
        var cells = abilities.SelectMany(
            (ability, index) =>
            {
                var words = ability.Split(' ');
                var values = words.Skip(2).Select((word, i) => word.Contains('=') ? word : $"ivalue{i + 1}={word}");
                string[] all = [$"category={words[0]}", "percent_value=-1", "time_value=10000", "clear=true", .. values];
                return all.Select(cell => $"ability{index + 1}_{cell}").Append($"ability{index + 1}={words[1]}");
            }
        );
        return NewRow("active_skill_ability", "total_percent=-1;" + string.Join(';', cells));
    }

    protected int NewRow(string table, string cells)
    {
        SetRow(table, ++lastRow, cells);
        return lastRow;
    }

    protected int Linked(string ability) => NewRow("linked_ability", $"ability1_type=Buff; ability1_id={Row(ability)}");

    /// <summary>One hit with these abilities; answers the health that the target loses by it.</summary>
    protected int Hit(APawn from, APawn target, params string[] abilities) => Hit(from, target, Row(abilities));

    protected static int Hit(APawn from, APawn target, int rowID, Action<FHitData>? change = null)
    {
        var before = Health(target);
        var row = Tables.GetActiveSkillAbility(rowID);
        var hit = FHitData.UseHitDataPool(from, target.ActorPosition, 0);
        hit.abilityTotalPercent = -1;
        hit.bAbilityIndex_1 = hit.bAbilityIndex_2 = hit.bAbilityIndex_3 = true;
        hit._1data = FSkillAbilityData.GetUseSkillAbilityData(row, 0, EArraySkillAbility.EArray_1);
        hit._2data = FSkillAbilityData.GetUseSkillAbilityData(row, 0, EArraySkillAbility.EArray_2);
        hit._3data = FSkillAbilityData.GetUseSkillAbilityData(row, 0, EArraySkillAbility.EArray_3);
        change?.Invoke(hit);
        target.OnTakeHitted(hit);
        hit.UnUseHitData();
        return before - Health(target);
    }

    /// <summary>The pawn applies these to itself, one after another; empty ones are skipped.</summary>
    protected void Give(APawn pawn, params string[] abilities)
    {
        foreach (var ability in abilities.SelectMany(list => list.Split(", ", StringSplitOptions.RemoveEmptyEntries)))
            Apply(pawn, pawn, ability);
    }

    /// <param name="place">Which value a kind with a list takes.</param>
    protected void Apply(APawn from, APawn target, string ability, int place = 0)
    {
        var data = FSkillAbilityData.GetUseSkillAbilityData(
            Tables.GetActiveSkillAbility(Row(ability)),
            0,
            EArraySkillAbility.EArray_1
        )!;
        target.ApplyAbility(from, 1, data, Vector3.Zero, place);
        data.UnuseSkillAbilityData();
    }

    /// <summary>A passive skill, each ability as its kind and values: "AttackPer 20".</summary>
    protected int Passive(string abilities, string condition = "skill_condition=Team", string cells = "")
    {
        var columns = abilities
            .Split(", ")
            .SelectMany(
                (ability, index) =>
                    ability
                        .Split(' ')
                        .Select(
                            (word, i) =>
                                $"ability{index + 1}"
                                + (
                                    i == 0 ? $"={word}"
                                    : word.Contains('=') ? $"_{word}"
                                    : $"_ivalue{i}={word}"
                                )
                        )
            );
        var row = NewRow("passive_skill_ability", string.Join(';', columns));
        return NewRow(
            "passive_skill",
            $"leader_skill_ability={row}; leader_skill_condition={NewRow("passive_skill_condition", condition)}; {cells}"
        );
    }

    /// <summary>A monster like the two others, with this passive skill.</summary>
    protected AMonsterPawn SpawnWith(int passive)
    {
        SetRow("monster", ++lastRow, $"passive_skill_id_1={passive}", like: Dummy);
        var monster = Spawn(lastRow, ahead: 8, right: -3);
        HoldStill();
        return monster;
    }

    protected static int Health(APawn pawn) => pawn.MyActorStat!.Union_HealthPoint;

    /// <summary>The kinds of the buffs in force, in the order of their arrival.</summary>
    protected static string Buffs(APawn pawn) =>
        string.Join(' ', pawn.MyActiveSkillBuff!.TickBuffDatas.Where(buff => buff.IsValid).Select(buff => buff.stringEffectType));

    /// <summary>A value of the pawn or of its stats, buffs or passive skills, by the property's name.</summary>
    protected static float Value(APawn pawn, string name)
    {
        object[] holders = [pawn, pawn.MyActorStat!, pawn.MyActiveSkillBuff!, pawn.MyPassiveSkillBuff!, pawn.MyInstantBuff!];
        var holder = holders.First(holder => holder.GetType().GetProperty(name) != null);
        return Convert.ToSingle(holder.GetType().GetProperty(name)!.GetValue(holder));
    }
}
