using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>A row of six cards, one for each place of a team. They are its children "UnitInfo_0" to "UnitInfo_5".</summary>
public sealed class UIMainLobbyUnitInform : Component
{
    readonly UICharacterStatInform?[] unitInforms = new UICharacterStatInform?[6];

    public void PostAwake()
    {
        for (var i = 0; i < unitInforms.Length; i++)
            unitInforms[i] = UGameStatices.FindChildToComponent<UICharacterStatInform>(Object, $"UnitInfo_{i}");
    }

    /// <summary>0 hides a card. Cards beyond the given numbers stay as they are.</summary>
    public void SetUnitInform(long[] unitUIDs)
    {
        foreach (var (card, unitNo) in unitInforms.Zip(unitUIDs))
            card?.SetCharacterStatByUID(unitNo);
    }
}
