using System.Collections;
using Kestrin.Client.Summon;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Proving;

/// <summary>Opens any screen of the menus, as a link in a table does.</summary>
public sealed class LinkBench : UIBaseCtrl
{
    public void Go(string mode) => Link(mode, "None");

    /// <summary>Opens the reinforce screen for the first team's leader.</summary>
    public void ReinforceLeader() => Link("Scene_HeroManagement_Reinforce", "Scene_LeaderBuildUp");

    /// <summary>Opens the orbs of the first team's leader.</summary>
    public void OrbsOfLeader() => Link("Scene_HeroManagement_Orb", "Scene_LeaderOrb");

    /// <summary>Opens the awakening screen for the newest hero.</summary>
    public void AwakenNewest()
    {
        GetLobbyMenuData().CurrentTargetUnitUID = Player.netPlayerData.unitDatas.Keys.Max();
        Menus.GoTo(Data.SceneName.HeroUltimate);
    }

    /// <summary>Opens the summon's confirmation for one chosen hero, which no button of the game leads to.</summary>
    public void ConfirmChosenHero()
    {
        Settings.summonListType = (int)Summon.MainCtrl.LIST_TYPE.SummonList;
        Menus.GoTo(Data.SceneName.HeroSummon);
        // The bench goes with its scene; the menus' data stays.
        GetLobbyMenuData().StartTask(OpenChosenHero());
    }

    static IEnumerator OpenChosenHero()
    {
        while (World.Find<SummonListSlot>() == null)
            yield return null;
        var screen = World.Find<Summon.MainCtrl>()!;
        var choice = screen.ServerSummonList.Find(offer => offer.summonType == (byte)SummonSlotBase.SUMMON_TYPE.Select);
        if (choice == null)
        {
            UISystemDialog.ShowSlideMessage(TextKey.SummonTicketEnoght);
            yield break;
        }
        var slots = screen.Object.Root.AllBelow<SummonListSlot>(inactive: true);
        screen.RequestSummon(slots.First(slot => slot.GetSummonServerData() == choice));
        while (World.Find<SelectSummonSlotSpec>() == null)
            yield return null;
        screen.popupCtrl.OpenWindow(HeroSummonPopupCtrl.POPUP_TYPE.SelectSummonConfirm, World.Find<SelectSummonSlotSpec>());
    }

    void Link(string mode, string detail)
    {
        SetLinkToScene(mode, detail);
        SetLinkToSceneDetail();
        ChangeScene(linkToScene, GetConstSceneName(), UGameStatices.CONST_LobbySceneName);
    }
}
