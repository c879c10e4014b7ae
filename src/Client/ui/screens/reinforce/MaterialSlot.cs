using Kestrin.Engine;

namespace Kestrin.Client.Reinforce;

/// <summary>The experience that the hero in a slot gives, written below it.</summary>
public sealed class MaterialSlot : UIBaseCtrl
{
    public Growth.MaterialSlot slot;
    public Label expLabel;

    int exp;

    /// <summary>A hero of the target's battle style gives more, which its colour tells.</summary>
    public void MakeSlot(int targetBattleType)
    {
        exp = slot.card.UnitData is { } hero ? UGameStatices.CalculateExpByUnitData(hero, targetBattleType) : 0;
        expLabel.Text = exp == 0 ? "" : $"{exp:N0}";
        expLabel.Color = slot.card.UnitTable?.battle_type == targetBattleType ? Palette.Gain : Palette.Note;
    }

    public int GetExp() => exp;

    /// <summary>What events add to the experience, as a share of 1. No kind of event adds any.</summary>
    public float GetBoostValueForExpUp() => 0;
}
