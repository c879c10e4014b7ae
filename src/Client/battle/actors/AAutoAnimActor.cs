namespace Kestrin.Client.Battle;

/// <summary>A prop that plays one action from the moment it is there.</summary>
public sealed class AAutoAnimActor : AAnimActor
{
    public string playAnimName = "";

    public override void OnCreated()
    {
        base.OnCreated();
        if (Get<UAnimComponent>() is not { defaultActionName: not "" } player)
            return;
        player.defaultActionName = playAnimName;
        StartPhases();
    }
}
