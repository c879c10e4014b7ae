using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// On a caption that tells why the ship sails. It shows until the first stage is cleared: the film about it waits in the hero book, and
/// nobody finds it there before the first battle.
/// </summary>
public sealed class StoryCaption : Component
{
    public static bool IsDue => Player.playerSceneData.GetFarAwayWorldMapStage() == 0;

    public override void OnCreated() => Object.SetActive(IsDue);
}
