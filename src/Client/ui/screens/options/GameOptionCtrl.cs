namespace Kestrin.Client.GameOptions;

/// <summary>The scene of the settings, over any screen or battle. It opens their window.</summary>
public sealed class GameOptionCtrl : UIBaseCtrl
{
    public UIGameOptionManage gameOptionManage;

    public override void OnCreated()
    {
        gameOptionManage.Init();
        gameOptionManage.SetGameOptionWindow();
    }
}
