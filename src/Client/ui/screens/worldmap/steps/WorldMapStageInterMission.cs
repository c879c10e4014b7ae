using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap;

/// <summary>The base of every step that shows a team against a boss: how the leader's battle style stands against the boss's.</summary>
public abstract class WorldMapStageInterMission : UIBaseCtrl
{
    public enum PLAY_LEVEL
    {
        Easy,
        Normal,
        Hard,
        VeryHard,
    }

    public enum PLAY_LEVEL_MARK
    {
        Handicap,
        Equal,
        Advantageous,
    }

    public enum PLAY_LEVEL_RECOMMEND
    {
        Handicap,
        Equal,
        Advantageous,
        MaxAdvantageous,
    }

    /// <summary>By <see cref="PLAY_LEVEL"/>.</summary>
    public SceneObject[] playLevelRoot;
    public Button? detailBtn,
        goToRankBtn;

    /// <summary>The two styles that are compared.</summary>
    public Sprite? leaderStyleSprite,
        bossStyleSprite;

    public PLAY_LEVEL currentPlayLevel { get; private set; }
    public PLAY_LEVEL_MARK currentPlayLevelMark { get; private set; }
    public UNetworkUnitData? leaderUnitData { get; private set; }

    /// <summary>What the detail popup compares.</summary>
    public IReadOnlyList<UNetworkUnitData?> ShownTeam { get; private set; } = [];
    public UTable_StageEnter? ShownStage { get; private set; }

    /// <param name="team">By slot, the leader first.</param>
    public void MakeContents(IReadOnlyList<UNetworkUnitData?> team, StageInfoBase slot)
    {
        MakeContents(team, slot.StageEnterTable!);
        goToRankBtn?.Clicked.Set(() => OnBtnShowRank(slot));
    }

    public void MakeContents(IReadOnlyList<UNetworkUnitData?> team, UTable_StageEnter stage)
    {
        MakeContents(team.FirstOrDefault(), stage);
        ShownTeam = team;
    }

    public void MakeContents(UNetworkUnitData? leader, UTable_StageEnter stage)
    {
        leaderUnitData = leader;
        ShownTeam = [leader];
        ShownStage = stage;
        detailBtn?.Clicked.Set(OnBtnDetailPopup);
        // Without a leader there is nothing to compare.
        leaderStyleSprite?.Object.Parent?.SetActive(leader != null);
        if (leader == null)
            ShowOnly(playLevelRoot, -1);
        else
        {
            currentPlayLevelMark = FightimgPowerDetailCtrl.MarkOf(leader, stage);
            SetPlayLevel();
            Tables.GetUnitTable(leader.unitTableID)?.GetBattleTypeIcon(leaderStyleSprite);
        }
        if (Tables.GetMonsterTable(stage.boss_mon_id) is { } boss)
            bossStyleSprite?.Source = BossPanel.StyleOf(boss);
    }

    void SetPlayLevel()
    {
        currentPlayLevel = PLAY_LEVEL.Hard - (int)currentPlayLevelMark;
        ShowOnly(playLevelRoot, (int)currentPlayLevel);
    }

    public void OnBtnShowRank(StageInfoBase slot) => Popups.OpenWindow(POPUP_TYPE.PlayerRank, slot);

    /// <summary>A screen other than the world map opens a popup of its own.</summary>
    public virtual void OnBtnDetailPopup() => Popups.OpenWindow(POPUP_TYPE.FightingPowerDetail, this);
}
