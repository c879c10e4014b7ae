using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>A slot for a hero that is to be consumed. A click takes the hero out again.</summary>
public class MaterialSlot : UIBaseCtrl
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

    /// <param name="number">The slot's place, from 1.</param>
    public virtual void MakeEmptySlot(int number) => MakeSlot(null);

    /// <summary>A slot has at most one effect at a time.</summary>
    public void RegAnimationPlay()
    {
        World.Destroy(regEffect.Alive());
        regEffect = UGameStatices.AddWidgetChild(Object, preRegEffect);
    }

    public override void OnDisabled() => World.Destroy(regEffect.Alive());

    public void OnBtnMaterial() => Above<MaterialPicker>()?.UnRegistUnit(unitNo);
}

/// <summary>A slot for a hero that is going to leave, by sale or into the gauge. While empty it shows its number.</summary>
public sealed class RegisterSlot : MaterialSlot
{
    const string LeaveClip = "UI_Animation_Compose_RegistComplete";

    public Label emptyNumberLabel;

    public override void MakeEmptySlot(int number)
    {
        base.MakeEmptySlot(number);
        emptyNumberLabel.Text = $"{number}";
    }

    /// <summary>The hero leaves its slot, which stays as the clip leaves it until <see cref="EndResultAnim"/>.</summary>
    public void PlayResultAnim() => Get<ClipPlayer>()?.Replay(LeaveClip);

    public void EndResultAnim()
    {
        Get<ClipPlayer>()?.Stop();
        Get<ClipPlayer>()?.Sample(LeaveClip, 0);
    }
}
