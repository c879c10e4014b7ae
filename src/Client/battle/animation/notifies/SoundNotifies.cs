using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

public sealed class UNotify_Sound : UAnimNotify<NotifySound>
{
    public override void Notify(AAnimActor owner) =>
        UGameStatices.Play2DSound(
            owner,
            Resources.Load<AudioClip>(UGameStatices.SubStringAssetsPath(Data.soundName ?? "")),
            Data.volumeScale
        );
}
