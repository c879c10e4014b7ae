using Kestrin.Client.Growth;
using Kestrin.Data;

namespace Kestrin.Client.WakeUp;

/// <summary>Where a hero stands among the steps of its awakening.</summary>
static class HeroSteps
{
    extension(UNetworkUnitData hero)
    {
        public UTable_UnitUltimateUp? NextStep => hero.Step(hero.ultimateGrade + 1);

        /// <summary>The step that the hero took last.</summary>
        public UTable_UnitUltimateUp? LastStep => hero.Step(hero.ultimateGrade);
        public bool ChangedLook => hero.LastStep is { unit_id: not 0 };

        public UTable_UnitUltimateUp? Step(int grade) => WakeUpRules.Step(Tables, hero.unitTableID, grade);
    }
}
