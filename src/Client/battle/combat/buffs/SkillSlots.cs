using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Which of a hero's two skills a buff acts on.</summary>
readonly record struct SkillSlots(bool Main, bool Sub)
{
    public static ReadOnlySpan<ESkillEnumType> Both => [ESkillEnumType.Main, ESkillEnumType.Sub];

    public bool Has(ESkillEnumType slot) => slot == ESkillEnumType.Main ? Main : slot == ESkillEnumType.Sub && Sub;

    /// <param name="applyType">0 both, 1 main, 2 sub, 3 one of the two by chance.</param>
    /// <param name="ignoreType">With 0 the skill that gives the buff is left out.</param>
    public static SkillSlots Choose(ARemotePawn hero, float applyType, float ignoreType, APawn? instigator)
    {
        hero.ApplySkillSlotToBuff(Nearest(applyType), Nearest(ignoreType) != 0, instigator, out var slots);
        return new(slots.Contains(ESkillEnumType.Main), slots.Contains(ESkillEnumType.Sub));
    }

    public void ShiftCooltimes(ARemotePawn hero, float seconds, bool isShortened)
    {
        var log = hero.IsLocalPlayer ? Player.gameplayBattleLog : null;
        foreach (var slot in Both)
        {
            if (!Has(slot))
                continue;
            if (isShortened)
            {
                hero.MySkillSystemForRemote?.SubtractCooltime(slot, seconds);
                log?.total_cool_subt += seconds;
            }
            else
            {
                hero.MySkillSystemForRemote?.AddCooltime(slot, seconds);
                log?.total_cool_add += seconds;
            }
        }
    }
}
