using Kestrin.Client.Units;

namespace Kestrin.Client.TeamSetting;

/// <summary>The team editor of the guild raid. After a hero's page or the shop the raid opens on the same boss and on its team again.</summary>
public sealed class UIGuildRaidTeamSettingManage : UITeamSettingManage
{
    /// <summary>The boss that the team is formed for, as the raid's screen sets it.</summary>
    public DIFFICULTY Difficulty { get; set; } = DIFFICULTY.None;
    public long BossStageNo { get; set; }

    /// <summary>Raids have no kind of their own.</summary>
    protected override ESceneType ListScene => ESceneType.InfinityTower;

    protected override void ChangeUnitInformScene(long unitNo)
    {
        RememberView();
        base.ChangeUnitInformScene(unitNo);
    }

    public override void OnBtnGoToStore()
    {
        RememberView();
        base.OnBtnGoToStore();
    }

    void RememberView() => GetLobbyMenuData().RememberRaidBoss(StageReadyType.TeamSetting, Difficulty, BossStageNo);
}
