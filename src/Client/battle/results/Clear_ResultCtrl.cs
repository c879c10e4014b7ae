/*
 * Runs the result of a victory: the backdrop, the stars and condition lines, then the counting of
 * what was earned. OnActive reads the held conditions from Clear_TitleCtrl, which must have judged
 * them by then, fills the widgets and starts PlayAnimation. That coroutine shows the stars, with
 * PlayRankSound and PlayClearType running beside it, and then hands over to the inherited
 * CountAll. GoOn picks what follows: the tutorial's exit, the end buttons or the reward box.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Battle;

/// <summary>The stars and conditions of a victory, and what it has earned.</summary>
public sealed class Clear_ResultCtrl : ResultExpPanel
{
    const string BannerClip = "UI_Animation_Result (Main_Clear)",
        BannerClipWithoutStars = "UI_Animation_Result (Main_Clear_No_Rank)";

    // Seconds.
    const float StarsAlone = 1,
        BeforeStars = 0.3f,
        BetweenStars = 0.1f;

    /// <summary>
    /// GoOn stops these before the box opens. The level-up sound is started by the hero lines in
    /// Item_StageResultUnit, not by this class.
    /// </summary>
    static readonly ESoundID[] countingSounds =
    [
        ESoundID.UI_StageClear_Star,
        ESoundID.UI_Enhance_04_Count,
        ESoundID.UI_Enhance_03_LevelUp,
    ];

    public SceneObject blackBG,
        clearTitle,
        bottomBlackBG;

    public Sprite[] rankSprite;
    public SceneObject[] rankParticle;
    public string rankSpriteNormalName = "",
        rankSpriteReverseName = "";

    // The conditions: each has a plain line, and a bright one that covers it when it is met.
    public SceneObject clearTypeRoot;
    public Label clearTypeStageName;
    public Label[] clearTypeDescLabel,
        clearTypeFillDescLabel;
    public SceneObject[] clearTypeFillDescRoot;
    public Sprite[] clearTypeFillStar;
    public Color clearTypeFillColorNormal = Color.White,
        clearTypeFillColorReverse = Color.White;

    /// <summary>The conditions that are met, from 0.</summary>
    List<int> clearTypeIndexList = [];

    static bool IsReverse => UGameStatices.IsReverseStageType(StageResult.StageID, true);

    public void OnActive()
    {
        ShowTitle(true);
        var title = Get<Clear_TitleCtrl>();
        // Ascending positions of the held conditions: bits 0 and 2 give [0, 2]. Without a title
        // component the list is empty and no star is lit.
        clearTypeIndexList = [.. Enumerable.Range(0, rankSprite.Length).Where(i => title?.IsHeld(i) == true)];
        for (var i = 0; i < rankSprite.Length; i++)
        {
            rankSprite[i].Object.SetActive(i < clearTypeIndexList.Count);
            rankParticle[i].SetActive(i < clearTypeIndexList.Count);
        }
        WriteConditions();
        // TeamSlot_INVALID stands for no best hero, also when there is no battle data to ask.
        var best = UInGamePlayerData.instance?.FindMVPUnitSlotType() ?? ETeamSlotType.TeamSlot_INVALID;
        // A lent hero has no line here. The own one in that place stayed at home.
        if (Player.joinFriendUnitData.IsFollowFriendSlot(Player.netPlayerData.currStageTeamType, best))
            best = ETeamSlotType.TeamSlot_INVALID;
        ShowStart(best);
        StartTask(nameof(PlayAnimation));
    }

    public override void OnInactive()
    {
        base.OnInactive();
        ShowTitle(false);
        clearTypeRoot.SetActive(false);
    }

    void ShowTitle(bool shown)
    {
        blackBG.SetActive(shown);
        clearTitle.SetActive(shown);
        bottomBlackBG.SetActive(shown);
    }

    void WriteConditions()
    {
        var row = StageResult.Row;
        clearTypeStageName.Text = row?.GetStageNameGrade() ?? "";
        for (var i = 0; i < clearTypeDescLabel.Length; i++)
        {
            // The order type works as a bit flag, so the lines ask for 1, 2 and 4 in turn. Without
            // a stage row the text is empty.
            clearTypeDescLabel[i].Text = row?.GetStageClearTypeDesc((STAGE_CLEAR_TYPE_ORDER)(1 << i)) ?? "";
            clearTypeFillDescLabel[i].Text = clearTypeDescLabel[i].Text;
        }
        foreach (var widget in clearTypeFillStar.Concat<Widget>(clearTypeFillDescLabel))
            widget.Color = IsReverse ? clearTypeFillColorReverse : clearTypeFillColorNormal;
    }

    IEnumerator PlayAnimation()
    {
        yield return null;
        var hasStars = UGameStatices.UseStageClearType(StageResult.StageID);
        rootRank.SetActive(hasStars);
        // A stage without conditions hides stars and lines alike, and goes straight to the
        // counting with its own banner clip.
        clearTypeRoot.SetActive(hasStars);
        if (hasStars)
        {
            foreach (var star in rankSprite)
                star.SpriteName = IsReverse ? rankSpriteReverseName : rankSpriteNormalName;
            rootRank.Get<ClipPlayer>()?.Play();
            // Neither of these two is waited for. The counting starts StarsAlone after them,
            // whether or not they have finished.
            StartTask(PlayRankSound());
            StartTask(PlayClearType());
            yield return Wait.Seconds(StarsAlone);
        }
        yield return CountAll(teamResultClear, hasStars ? BannerClip : BannerClipWithoutStars, Timing?.waitTimeForResultBox ?? 0);
    }

    IEnumerator PlayRankSound()
    {
        // The two waits add up before the first sound: three stars are heard at about 0.4, 0.5 and
        // 0.6 seconds.
        yield return Wait.Seconds(BeforeStars);
        for (var i = 0; i < clearTypeIndexList.Count; i++)
        {
            yield return Wait.Seconds(BetweenStars);
            UGameStatices.Play2DSound(ESoundID.UI_StageClear_Star);
        }
    }

    IEnumerator PlayClearType()
    {
        // The bright lines have a delay of their own, 0 when there is no Timing, and then follow
        // one another in the order of the conditions.
        yield return Wait.Seconds(Timing?.waitTimeForClearType ?? 0);
        foreach (var condition in clearTypeIndexList)
        {
            clearTypeFillDescRoot[condition].SetActive(true);
            yield return Wait.Seconds(BetweenStars);
        }
    }

    protected override void OnAccountCounts()
    {
        // Silent while the team's part of the panel is hidden.
        if (rootTeam.IsActive)
            UGameStatices.Play2DSound(ESoundID.UI_Enhance_04_Count);
    }

    protected override void GoOn()
    {
        // In the first tutorial, while its manager exists, the tutorial's own exit replaces both
        // the buttons and the box.
        if (Player.currentTutorialID == (int)TUTORIAL_ID.InGame_1 && UIGTutoMgr.Instance != null)
        {
            (UGameplayInfo.instance as UGameplayInfo_Tutorial)?.TutorialExit();
            return;
        }
        if (Get<UIStageClearCtrl>() is not { } screen)
            return;
        // The pattern also matches a missing answer, so the player gets the end buttons when there
        // are no rewards or nothing has been received.
        if (protocolRes is not { Rewards.Count: > 0 })
        {
            endButtons.ShowAfterClear(screen);
            return;
        }
        // Counting sounds that still run would otherwise go on into the opening of the box.
        foreach (var sound in countingSounds)
            UGameStatices.Stop2dSound(sound);
        screen.OnChangeState(UIStageClearCtrl.EStageClearState.EState_ResultBox);
    }
}
