using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Client.Summon;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Compose;

/// <summary>What the gauge and the mix share: heroes gathered for a price, the game event, and the way to the new hero's scene.</summary>
public abstract class ComposePanel : UIBaseCtrl
{
    /// <summary>As the game event counts them.</summary>
    protected enum ComposeType
    {
        Pioneer,
        Change,
    }

    public MainCtrl mainCtrl;
    public SceneObject rootObj;
    public MaterialPicker materials;
    public GrowthPrice price;

    int logOldComposePoint;

    /// <summary>The back button does nothing meanwhile.</summary>
    public bool IsActiveAnim { get; private set; }

    /// <summary>Also names the hero's origin in the chat.</summary>
    public abstract int Title { get; }

    /// <summary>What the last request consumes.</summary>
    protected Consumption? Sent { get; private set; }

    protected static int Points => Player.playerWallet.GetUserReource(EWalletType.PioneerPoint);

    public override void OnCreated()
    {
        materials.inTeamText = TextKey.Cant_Reg_Team_Unit;
        materials.awayText = TextKey.Cant_Reg_Team_Unit;
        materials.fullText = TextKey.Reg_is_Full;
    }

    /// <summary>Fills the hero list with those that this panel takes.</summary>
    protected abstract void FillList(UIScrollUnitManage list);

    public virtual void OpenContent(UIScrollUnitManage list)
    {
        rootObj.SetActive(true);
        FillList(list);
        materials.Begin(list);
    }

    public void CloseContent() => rootObj.SetActive(false);

    /// <summary>The chosen heroes stay chosen.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (!rootObj.ActiveInHierarchy || IsActiveAnim || mainCtrl.ScrollUnitManage is not { } list)
            return;
        FillList(list);
        materials.Resume(list);
    }

    /// <summary>Notes the state before a request, and gives the numbers of the heroes that it consumes.</summary>
    protected List<long> Send(List<UNetworkUnitData> heroes)
    {
        Sent = new Consumption(heroes);
        logOldComposePoint = Points;
        return Sent.UnitNos;
    }

    /// <param name="gainedUnitID">0 when no hero was gained.</param>
    protected void Settle(ComposeType type, int gainedUnitID)
    {
        if (Sent is not { } sent)
            return;
        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        KestrinLogAPI.CharacterCompose(
            (int)type,
            sent.Heroes.Count > 0 ? GrowthLog.Describe(sent.Heroes) : "0",
            Tables.GetUnitTable(gainedUnitID) is { } row ? $"{row.id}-{row.grade}" : "0",
            sent.OldGold - gold,
            sent.OldGold,
            gold,
            Points - logOldComposePoint,
            logOldComposePoint,
            Points,
            Player.playerSceneData.GetFarAwayWorldMapStage()
        );
        sent.LeaveSavedTeams();
        Sent = null;
    }

    /// <summary>Nothing can be pressed until the animation is over, or the screen is left.</summary>
    protected IEnumerator Blocking(IEnumerator animation)
    {
        IsActiveAnim = true;
        UISystemDialog.SetNoTouch(true);
        try
        {
            yield return animation;
        }
        finally
        {
            IsActiveAnim = false;
            UISystemDialog.SetNoTouch(false);
        }
    }

    /// <summary>The last step of an animation that leads to a new hero: the light covers the screen, and the scene comes out of it.</summary>
    protected static IEnumerator? Whiten() => UISystemDialog.instance?.whiteMaskCtrl.StartFadeIn();

    /// <summary>Announces a new hero, plays the panel's own animation and hands over to the summon's scene.</summary>
    protected IEnumerator Present(int unitID, IEnumerator animation)
    {
        mainCtrl.CommonTopMenuCtrl?.SetCameraShow(false);
        Player.achieveManager.isDisableNotice = true;
        Player.SendUnitChatMsg(new List<int> { unitID }, Title);
        yield return Blocking(animation);
        SummonCinematic.Show(SUMMON_TYPE.Compose, [unitID], SceneName.Compose, mask: MASK_TYPE.White);
    }

    public override void OnDisabled() => Sent = null;
}
