using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(notifies): only what the camera and the stage's fire points use; move each class to the file of its kind.
public sealed class UNotify_CameraAnim : UAnimNotify<NotifyCameraAnim>
{
    public SceneObject? camAnimPrefab => Templates.Find(Data.camAnimPrefabName ?? "");
}

public sealed class UNotify_FireAreaExplosion : UAnimNotify<NotifyFireAreaExplosion>
{
    public Vector3 CustomSpawnPosition { get; set; }
    public Quaternion CustomSpawnRotation { get; set; } = Quaternion.Identity;
    public float CustomSpawnScaleRate { get; set; } = 1;
    public int CustomActiveSkillTableID { get; set; }
}

public sealed class UNotify_FireProjectile : UAnimNotify<NotifyFireProjectile>
{
    public Vector3 CustomSpawnPosition { get; set; }
    public Quaternion CustomSpawnRotation { get; set; } = Quaternion.Identity;
    public float CustomSpawnScaleRate { get; set; } = 1;
    public int CustomActiveSkillTableID { get; set; }
}
