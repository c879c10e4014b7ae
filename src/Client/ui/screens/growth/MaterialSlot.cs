using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>A slot for a hero that is to be consumed. A click takes the hero out again.</summary>
public sealed class MaterialSlot : UIBaseCtrl
{
    /// <summary>Shown while the slot is filled.</summary>
    public UICharacterStatInform card;
    public SceneObject emptyObj;
    public TweenScale arrival;
    public SceneObject preRegEffect;

    SceneObject? regEffect;

    /// <summary>0 while the slot is empty.</summary>
    public long unitNo { get; private set; }

    public void MakeSlot(UNetworkUnitData? hero)
    {
        var wasEmpty = unitNo == 0;
        unitNo = hero?.unitNo ?? 0;
        card.SetCharacterStatByData(hero);
        emptyObj.SetActive(hero == null);
        if (wasEmpty && hero != null)
            arrival.Replay();
    }

    /// <summary>A slot has at most one effect at a time.</summary>
    public void RegAnimationPlay()
    {
        World.Destroy(regEffect.Alive());
        regEffect = UGameStatices.AddWidgetChild(Object, preRegEffect);
    }

    public override void OnDisabled() => World.Destroy(regEffect.Alive());

    public void OnBtnMaterial() => Above<MaterialPicker>()?.UnRegistUnit(unitNo);
}
