using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The die that is rolled for a lucky summoning. Its actions say when it is heard, lies still and shows its face.</summary>
public sealed class ADiceActor : AAnimActor
{
    public string normalAnimName = "Summon_On_Lucky",
        finishAnimName = "Finish";

    /// <summary>The face, and how much later than the die it is drawn.</summary>
    public SceneObject? wise;
    public int addQueueValue = 1;

    public Action? onDiceSound,
        onDiceResult,
        onDiceUI;

    public void Event_DiceSound() => onDiceSound?.Invoke();

    public void Event_DiceResultCinema() => onDiceResult?.Invoke();

    public void Event_DiceUI() => onDiceUI?.Invoke();

    public void ModifyRenderQ()
    {
        if (wise.Alive()?.Get<Renderer>() is not { } face)
            return;
        foreach (var material in face.Materials)
            material.Queue += addQueueValue;
    }
}
