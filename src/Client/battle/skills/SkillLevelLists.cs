using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A skill's level has lists of what its blows carry, with an entry for each number of stacks. 0 where there is none.</summary>
static class SkillLevelLists
{
    extension(UTable_RemoteSkillLevel level)
    {
        public int AbilityID(EAbilityGroupType group, int entry) =>
            At(group == EAbilityGroupType.Group1 ? level.Skill_Abilitys1 : level.Skill_Abilitys2, entry);

        public (int First, int Second) ConditionIDs(int entry) =>
            (At(level.Condition1_Array, entry), At(level.Condition2_Array, entry));

        /// <param name="list">From 1 to 3.</param>
        public int InstantAbilityID(int list, int entry) =>
            list switch
            {
                1 => At(level.Instant_abilitys1, entry),
                2 => At(level.Instant_abilitys2, entry),
                3 => At(level.Instant_abilitys3, entry),
                _ => 0,
            };
    }

    static int At(int[] ids, int entry) => entry >= 0 && entry < ids.Length ? ids[entry] : 0;
}
