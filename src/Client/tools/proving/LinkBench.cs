namespace Kestrin.Client.Proving;

/// <summary>Opens any screen of the menus, as a link in a table does.</summary>
public sealed class LinkBench : UIBaseCtrl
{
    public void Go(string mode) => Link(mode, "None");

    /// <summary>Opens the reinforce screen for the first team's leader.</summary>
    public void ReinforceLeader() => Link("Scene_HeroManagement_Reinforce", "Scene_LeaderBuildUp");

    /// <summary>Opens the orbs of the first team's leader.</summary>
    public void OrbsOfLeader() => Link("Scene_HeroManagement_Orb", "Scene_LeaderOrb");

    /// <summary>Opens the awakening screen for the hero who came aboard last.</summary>
    public void AwakenNewest()
    {
        GetLobbyMenuData().CurrentTargetUnitUID = Player.netPlayerData.unitDatas.Keys.Max();
        Menus.GoTo(Data.SceneName.HeroUltimate);
    }

    void Link(string mode, string detail)
    {
        SetLinkToScene(mode, detail);
        SetLinkToSceneDetail();
        ChangeScene(linkToScene, GetConstSceneName(), UGameStatices.CONST_LobbySceneName);
    }
}
