/*
 * Plays the scene between the choice of a rival and the battle. StateSequence writes the texts of
 * both sides, loads the two leaders one after the other, lets them act together, and after a pause
 * hands the court to the scene loader. PVPEnterSide adds league, score and motto to what
 * FaceOffSide does for name, stars and figure. The players and teams come from shared game state,
 * which must be filled before this scene starts.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>Both leaders face each other for a few seconds, then the battle loads.</summary>
public sealed class PVPEnterCtrl : UIBaseCtrl
{
    const double ShownSeconds = 4;
    /// <summary>
    /// The scene that is loaded when the court has no row in the stage scene table.
    /// </summary>
    const string StandInCourt = "Example_PVP";

    /// <summary>For an opponent without a motto.</summary>
    static readonly int[] greetings =
    [
        TextKey.AFairFightThenSupper,
        TextKey.MayTheBetterHatWin,
        TextKey.WeBroughtCakeInCaseWeLose,
    ];

    public PVPEnterSide playerSide,
        matchSide;
    public TextureWidget bgTexture;
    public Color bgNormalColor = Color.White,
        bgSpecialColor = Palette.LossLight;
    public string actionAnimName = "Skill01";

    static UNetworkUserData Opponent => Player.netOtherPVPUserData;

    /// <summary>
    /// A special league has a team of its own; other matches use the attack team. Null if the
    /// leader's slot holds no known hero.
    /// </summary>
    static UNetworkUnitData? OwnLeader =>
        Account.FindUnitData(
            (IsSpecial ? Account.CurrSpecialPVPTeamData : UGameplayInfo_PVP.AttackTeam)[ETeamSlotType.TeamSlot_Leader]
        );

    static UNetworkUnitData? OpposingLeader =>
        Opponent.FindUnitData(UGameplayInfo_PVP.DefenceTeam[ETeamSlotType.TeamSlot_Leader]);

    public override void OnStarted() => RestartTask(nameof(StateSequence));

    IEnumerator StateSequence()
    {
        AddBlackMask();
        SetPVPEnterUI();
        // Each load is awaited, so the second begins only when the first has ended, and both
        // figures are there before either one moves.
        yield return playerSide.CreateUnit(
            OwnLeader,
            UGameStatices.GetUnitVisualTableIDWithNonUltimateOption(OwnLeader, Account)
        );
        yield return matchSide.CreateUnit(OpposingLeader, UGameStatices.GetUnitVisualTableID(OpposingLeader, Opponent));
        UnloadResources();
        // Without a music component, or with an id of 0, the music stays as it is.
        if (ABGMModuleComponent.instance is { pvp_PreviewBGM_ID: > 0 } music)
            music.OnPlayBGM(music.pvp_PreviewBGM_ID, isLoop: false, isImmedPlay: true);
        // CreateUnit passes no finish callback, so the figures have stood paused until now. A hero
        // without this action plays Idle instead.
        playerSide.unitTarget.PlayeAnimation(actionAnimName);
        matchSide.unitTarget.PlayeAnimation(actionAnimName);
        yield return Wait.Seconds(ShownSeconds);
        // A friendly match may follow any stage.
        if (UGameplayInfo_PVP.IsFriendMatch)
            Progress.stageGroupID = 0;
        // Set before the load begins, so that the battle scene finds its court.
        Progress.firstStageSceneTableID = UGameplayInfo_PVP.Court;
        Player.SetLoadingToNextScene(
            ESceneModeType.Scene_InGamePVP,
            Tables.GetStageScene(UGameplayInfo_PVP.Court)?.scene_file ?? StandInCourt
        );
    }

    public void SetPVPEnterUI()
    {
        playerSide.Show(Account, OwnLeader, Motto);
        playerSide.leagueMark.Show(Standing.leagueType);
        var motto = Opponent.pvpData.userPVPComment;
        // An opponent without a motto gets a random greeting, drawn anew on each call.
        matchSide.Show(
            Opponent,
            OpposingLeader,
            UGameStatices.IsNullString(motto) ? Text(greetings[Rng.Int(0, greetings.Length)]) : motto
        );
        matchSide.leagueMark.Show(Opponent.pvpData.leagueType);
        bgTexture.Color = IsSpecial ? bgSpecialColor : bgNormalColor;
    }
}

/// <summary>One of the two in versus: the player, the league and the motto.</summary>
public sealed class PVPEnterSide : FaceOffSide
{
    public Label pvpScoreLabel,
        inshortLabel;
    public LeagueMark leagueMark;

    public void Show(UNetworkUserData user, UNetworkUnitData? leader, string motto)
    {
        guildNameLabel.Text = user.pvpData.guildName;
        nickNameLabel.Text = user.userNick;
        // A friendly match shows no score. Otherwise 1234 points are written with a group
        // separator, inside the localized text for points.
        pvpScoreLabel.Text = UGameplayInfo_PVP.IsFriendMatch ? "" : Text(TextKey.Point, $"{user.pvpData.pvpScore:N0}");
        inshortLabel.Text = motto;
        ShowLeader(leader, user.pvpData.isBot ? $"{Text(TextKey.PVP_AI)} " : "");
    }
}

/// <summary>One of two who face each other before a battle, with the leader of the team.</summary>
public abstract class FaceOffSide : Component
{
    public Label unitNameLabel,
        guildNameLabel,
        nickNameLabel;
    public Sprite unitTypeMark,
        unitGradeIcon,
        unitUltimateIcon;
    public UUnitInformationPreviewUnit unitTarget;

    /// <summary>
    /// A null leader is looked up as hero 0. Without a row the name is empty, even if beforeName is
    /// given, and the type mark is hidden.
    /// </summary>
    protected void ShowLeader(UNetworkUnitData? leader, string beforeName = "")
    {
        var row = Tables.GetUnitTable(leader?.unitTableID ?? 0);
        unitNameLabel.Text = row == null ? "" : beforeName + Text(row.ui_string);
        unitTypeMark.Object.SetActive(row != null);
        row?.SetBattleTypeIconPopup(unitTypeMark);
        HeroStars.Show(unitGradeIcon, unitUltimateIcon, leader?.unitGrade ?? 0, leader?.ultimateGrade ?? 0);
    }

    /// <summary>Without a leader or its figure the side stays empty.</summary>
    public IEnumerator CreateUnit(UNetworkUnitData? leader, int visual)
    {
        // For a null leader the id is 0: the spot is cleared, no load starts, and the wait below
        // ends after a frame.
        unitTarget.LoadLobbyUnitActor(leader?.unitTableID ?? 0, visual, null);
        // Yields before the first check, because IsLoading turns true only when the load task
        // itself has begun to run.
        do yield return null;
        while (unitTarget.IsLoading);
        unitTarget.PreviewUnit?.DisableShadow();
        // The scale belongs to the spot, not the figure, and is set each time, so that one from an
        // earlier hero does not stay. Without a row it is 1.
        unitTarget.Transform.LocalScale = new Vector3(Tables.GetUnitVisualTable(visual)?.pvp_loading_scale ?? 1);
    }
}
