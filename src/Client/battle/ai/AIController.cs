/*
 * Plain public fields hold flags and distances, at first false and 0, while the methods have empty
 * bodies, so calling them changes none of these fields.
 */
namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class AIController
{
    public bool customAction,
        isPlayDeathAct,
        isEndDeathAct,
        isSkipDeathAct;
    public float searchArea,
        addSkillDistance;

    public void ClearPlayQueueList() { }

    public void EndAction() { }

    public void AddCoolTimeAll(float seconds) { }

    public void SubCoolTimeAll(float seconds) { }

    public void AddCoolTimeOne(float seconds) { }

    public void SubCoolTimeOne(float seconds) { }
}
