using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Names the widgets that the player's panel has in every battle of two parties.</summary>
public abstract class PartyBattleWidgets : LockNoticeWidgets
{
    // Near the end, when skills cool down faster.
    public ClipPlayer? burningTimeAnim;
    public SceneObject burningTimeEffectRoot,
        preBurningTimeEffect;

    public Label? remainTime;

    public UIRemoteSkillHUD? skillHUD_MatchLeader,
        skillHUD_MatchSecondary1,
        skillHUD_MatchSecondary2,
        skillHUD_MatchSecondary3,
        skillHUD_MatchSecondary4,
        skillHUD_MatchTagLeader;
    public UIHealthGaugeBar? matchPlayerHealthBar;
    public UIBuffSortIcons? matchPlayerBuffIcons;
    public UIChainGauge? chainGaugePlayer,
        chainGaugeMatchPlayer;

    public virtual void PostAwake_Initialize()
    {
        burningTimeAnim?.Object.SetActive(false);
        burningTimeEffectRoot.SetActive(false);
        preBurningTimeEffect.SetActive(false);
        autoSkillLockNoticePopup?.SetActive(false);
    }
}

public sealed class UIObjects_PVP : PartyBattleWidgets
{
    public Label myName,
        myScore,
        enemyName,
        enemyScore;
    public Sprite? myRankIcon,
        enemyRankIcon;

    /// <summary>Ends repeated matches.</summary>
    public Button? autoPlayButton;

    public override void PostAwake_Initialize()
    {
        base.PostAwake_Initialize();
        autoPlayButton?.Object.SetActive(false);
    }
}

public sealed class UIObjects_GuildDominion : PartyBattleWidgets
{
    public Label? myName,
        enemyName;

    public SceneObject? rootStageProgress;
    public UIStageProgress_2Scene? stageProg2Scene;
    public UIStageProgress_3Scene? stageProg3Scene;
    public UIStageProgress_4Scene? stageProg4Scene;

    /// <summary>For two, three and four defending teams.</summary>
    UIStageProgressBase?[] ProgressBars => [stageProg2Scene, stageProg3Scene, stageProg4Scene];

    public override void PostAwake_Initialize()
    {
        base.PostAwake_Initialize();
        rootStageProgress?.SetActive(false);
        foreach (var bar in ProgressBars)
            bar?.Object.SetActive(false);
    }

    public void ShowRound(int round, int rounds)
    {
        if (ProgressBars.ElementAtOrDefault(rounds - 2) is not { } bar)
            return;
        bar.SetupProgressUI(round, rounds);
        bar.Object.SetActive(true);
        rootStageProgress?.SetActive(true);
    }

    public void AutoSkillLockPopup() => AutoSkillLockPopup((int)UStringDefine.EStrID.AutoSkillLockDesc);
}

/// <summary>The templates of a versus battle.</summary>
public class UGameplayPVPPrefabs : UGameplayModePrefabs
{
    public SceneObject? panel_PVP_DefaultHUD,
        panel_PVP_Result;

    /// <summary>The time limit, in seconds.</summary>
    public int pvpFallBackMinute = 10;

    /// <summary>Camera rigs.</summary>
    public SceneObject? startMatchCamAnimPrefab,
        matchOverCamAnimPrefab;
    public string victoryAnimName = "Attack01";
}

/// <summary>The templates of a battle of the territory war.</summary>
public class UGameplayGuildDominionPrefabs : UGameplayModePrefabs
{
    public SceneObject? defaultHUD,
        resultHUD;

    /// <summary>Camera rigs.</summary>
    public SceneObject? startCamAnim,
        resultCamAnim;

    /// <summary>The time limit of a round, in seconds.</summary>
    public int fallBackTime = 80;
    public string victoryAnimName = "Victory";
}
