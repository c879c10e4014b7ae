using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>A slot for a hero that is to be consumed as material.</summary>
public sealed class MaterialSlot : UIBaseCtrl
{
    /// <summary>Shown while the slot is filled.</summary>
    public UICharacterStatInform card;

    /// <summary>The experience that the material gives, in colour when it is of the target's battle style.</summary>
    public Label expLabel;
    public TweenScale arrival;

    public long unitNo { get; private set; }
    public int exp { get; private set; }

    public void MakeSlot(UNetworkUnitData? hero, int targetBattleType)
    {
        var isNew = hero != null && hero.unitNo != unitNo;
        unitNo = hero?.unitNo ?? 0;
        exp = hero == null ? 0 : UGameStatices.CalculateExpByUnitData(hero, targetBattleType);
        card.SetCharacterStatByData(hero);
        var isSameStyle = card.UnitTable?.battle_type == targetBattleType;
        Write(
            expLabel,
            hero == null ? ""
                : isSameStyle ? $"{Palette.Gain.Code}{exp}[-]"
                : $"{exp}"
        );
        if (isNew)
            arrival.Replay();
    }

    public void OnBtnMaterial()
    {
        if (unitNo != 0)
            Above<MaterialPicker>()?.Remove(unitNo);
    }
}
