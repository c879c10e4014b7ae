using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Colours that the pawns' materials take over.</summary>
public abstract class AAmbientLight : Component
{
    public Color mainColor = Color.White,
        specularColor = Color.White,
        rimColor = Color.White;
    public float rimEXP = 3;
}

/// <summary>Tints the pawns that stand in its collider.</summary>
public class AAmbientLight_Collider : AAmbientLight
{
    public override void OnCreated() => Get<Collider>()?.IsTrigger = true;

    public override void OnTriggerEnter(Collider other) => other.Get<APawn>()?.SetEnterColliderAmbient(this);

    public override void OnTriggerExit(Collider other) => other.Get<APawn>()?.SetExitColliderAmbient(this, false);
}

/// <summary>What a pawn's colours return to when it leaves a tinting volume.</summary>
public class AAmbientLight_Scene : AAmbientLight
{
    /// <summary>Nothing once its scene has gone: the next zone may have no such light.</summary>
    public static AAmbientLight_Scene? instance
    {
        get => field.Alive();
        private set;
    }

    public override void OnCreated() => instance = this;
}
