namespace Kestrin.Client.Battle;

/// <summary>The box of rewards at the end of a stage.</summary>
public sealed class AResultBoxActor : AAnimActor
{
    public string openAnimName = "BoxOpen01",
        finishAnimName = "Loop01";

    /// <summary>How much faster it opens for players in a hurry.</summary>
    public float skipSpeed = 5;

    Action? onBoxOpen;

    public override void PreStart()
    {
        if (Get<UAnimComponent>() is { defaultActionName: not "" } player)
            player.defaultActionName = openAnimName;
        base.PreStart();
    }

    /// <param name="inBoxOpen">Called once, on the frame on which the lid is open.</param>
    public void StartBoxAnimation(Action inBoxOpen)
    {
        onBoxOpen = inBoxOpen;
        PlayAnim(openAnimName, 0);
    }

    public void OnNotifyBoxOpen()
    {
        var opened = onBoxOpen;
        onBoxOpen = null;
        opened?.Invoke();
    }
}
