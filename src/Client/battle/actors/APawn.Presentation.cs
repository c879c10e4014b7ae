using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(notifies)
/// <summary>What is seen and heard of what happens to a pawn.</summary>
public partial class APawn
{
    public void DrawDamageText(APawn? inFromPawn, int inDamage, bool isCritical, EClientGameDataID inAttrType) { }

    public void DrawHealText(int inHeal) { }

    public void DrawStatusEffectText(APawn? inFromPawn, int inStringID) { }

    public void DeleteMyHUDText() { }

    public void PostHittedEffect(APawn? inFromPawn, int inDamage, bool isCritical, int inHitSoundFXID) { }

    public void TakeHitMaterialColor(bool isCritical) { }

    public void PushMaterialColor(EMatPriorityImpactType inType) { }

    public void PopMaterialColor(EMatPriorityImpactType inType) { }

    public void SetChangeRimLightColor(ERimColorPriority inType, bool isActive) { }

    public void SetForceAlpha(float inAlpha) { }

    public void SetEnterColliderAmbient(AAmbientLight_Collider inAmbient) { }

    public void SetExitColliderAmbient(AAmbientLight_Collider? inAmbient, bool isForce) { }

    public void ShowBottomShadow(bool isShow) { }

    public void SetBottomShadowAlpha(float inAlpha) { }

    public void ShowBottomRing(bool isShow) { }

    public void SetBottomRingAlpha(float inAlpha) { }

    public void SetLayer(string inLayerName) => Object.SetLayerBelow(Layers.Named(inLayerName));

    public void OnChangeCameraBgStart(Color inColor) { }

    public virtual void DrawWeakBreak(APawn? inInstigator) { }

    public virtual void DrawResistWeakBreak(APawn? inInstigator, bool isNotify) { }

    public virtual void DrawReflect(APawn? inInstigator) { }

    public virtual void PlayBeAttackedVoice() { }
}
