using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Leads the player through a tutorial within a battle: a chain of rows of the flow table. Each row may stop the battle, talk, mark a
/// control and arm a handler, which calls <see cref="NextStep"/> when the player has done what is taught.
/// </summary>
public sealed partial class UIGTutoMgr : Component
{
    /// <summary>A row's event_script.</summary>
    public enum TutoState
    {
        None = -1,
        Common,
        CheckMove,
        ClickSkill,
        DragSkill,
        JoinRemotePawn,
        ResetSkillCool,
        FillChaninCool,
        SkillUse,
        PopUp,
        GuideMission,
        ChainSkillUse,
        Breakhighlight,
        DragSkillCancel,
        DragSkillBothSides,
        AllUnitSkillChoice,
        VirtualDragSkill,
    }

    /// <summary>The side on which the speaker stands.</summary>
    public enum DT
    {
        left,
        right,
    }

    public const string UIRootPrefabName = "(Pre)UI Root InGame Tutorial";

    /// <summary>A longer chain is taken for a loop.</summary>
    const int LongestChain = 29;

    /// <summary>The freeze_check of a row during which the battle goes on.</summary>
    const int KeepsRunning = 1;

    /// <summary>The heroes whose skills are taught, from the leader on.</summary>
    const int TaughtHeroes = 3;

    static readonly Vector3 guideParking = new(20000, 20000, 0);

    public Camera camera;
    public TutoEventScene tutoEventScene;
    public TutoArrow tutoArrow;
    public TutoHelpMessage tutoHelpMsg;
    public TutoDialogSet tutoDialogSet;

    /// <summary>The blind's two layers. The background alone leaves the field visible enough for aiming.</summary>
    public SceneObject gradation,
        background;

    // Hints of single steps.
    public SceneObject breakTime,
        dragAni,
        dragSkillCancelAnimation,
        dragSkillBothSidesAnimation;

    // Over each hero's main and sub skill.
    public SceneObject[] leaderSkillSelectEffect,
        Secondary1SkillSelectEffect,
        Secondary2SkillSelectEffect;

    /// <summary>Over the skill buttons, by skill index: the leader's main and sub skill, then the partners'.</summary>
    public SceneObject[] unitSkillPoint;
    public SceneObject startMsg;
    public Label lblStart;
    public int startMessgeSpeed = 5;

    // In the battle's seconds.
    public float startFirstTuto = 2,
        bossIntroTuto = 4,
        guideEndTime = 3;

    readonly Queue<UTable_TutorialFlow> flowQueue = [];
    SceneObject[][] skillSelectEffect = [];
    Action? OnEndFn;

    /// <summary>The next row needs an enemy to use a skill on, and the battle runs until there is one.</summary>
    bool awaitsFight;

    public static UIGTutoMgr? Instance
    {
        get => field.Alive();
        private set;
    }

    /// <summary>The row of the flow that was begun last.</summary>
    public int curID { get; private set; } = -1;
    public TutoState state { get; private set; } = TutoState.None;
    public bool isPlaying => state != TutoState.None;
    public bool IsGuideMission => state == TutoState.GuideMission;
    public TutoPopup? tutoPopup { get; private set; }
    public TutoGuide? tutoGuide { get; private set; }
    public SceneObject UIRootPrefab => Object.Root;

    /// <summary>Boxes and icons that the running step has copied.</summary>
    public List<SceneObject> copyArrowList { get; } = [];

    static UGameplayInfo_Tutorial? Battle => UGameplayInfo.instance as UGameplayInfo_Tutorial;
    static IEnumerable<ARemotePawn> Heroes => Battle?.AllRemotePawns.Take(TaughtHeroes).OfType<ARemotePawn>() ?? [];

    public override void OnCreated()
    {
        Instance = this;
        if (Battle?.MODERESOURCE_TUTORIAL is { } templates)
        {
            tutoGuide = UGameStatices.AddWidgetChild<TutoGuide>(Object, templates.panel_Guide);
            tutoPopup = UGameStatices.AddWidgetChild<TutoPopup>(Object, templates.panel_Popup);
        }
        tutoPopup?.Object.SetActive(false);
        tutoGuide?.Object.SetActive(false);
        tutoGuide?.Transform.LocalPosition = guideParking;
        VisibleBlind(false);
        skillSelectEffect = [leaderSkillSelectEffect, Secondary1SkillSelectEffect, Secondary2SkillSelectEffect];
        SetSkillIconEffect(false);
    }

    public override void OnDestroyed()
    {
        OnEndFn = null;
        flowQueue.Clear();
        tutoPopup = null;
        tutoGuide = null;
    }

    public override void OnFrame()
    {
        // The pause menu belongs to the HUD, below the blind.
        camera.Enabled = Battle?.gameplayHUD?.uiPauseMenu is not { IsShow: true };
        if (Player.isTutorialStepKeyOn && isPlaying && Input.Up(Key.Q))
            AbandonStep();
        if (awaitsFight && (IsFighting || UInGamePlayerData.instance is { IsGameplayOver: true }))
            NextStep();
        if (state == TutoState.CheckMove)
            moveCheckEvt.Process();
        if (state == TutoState.JoinRemotePawn)
            pawnJoinEvt.Process();
    }

    // --- the chain ---

    public void StartTutorial(int startID)
    {
        flowQueue.Clear();
        awaitsFight = false;
        if (startID == 0)
            return;
        for (var id = startID; id != 0; )
        {
            if (Tables.GetTutorialFlowTable(id) is not { } row || flowQueue.Count == LongestChain)
            {
                Log.Error($"The tutorial flow {startID} doesn't start: its row {id} is missing or one too many");
                flowQueue.Clear();
                return;
            }
            flowQueue.Enqueue(row);
            id = row.next_step_id;
        }
        CloseStartMessage();
        tutoGuide?.Object.SetActive(false);
        tutoPopup?.Object.SetActive(false);
        NextStep();
    }

    public void NextStep()
    {
        InvisibleUI();
        taught = null;
        awaitsFight = false;
        // A step that came after the last blow would hold up the result.
        if (flowQueue.Count == 0 || UInGamePlayerData.instance is { IsGameplayOver: true })
        {
            EndTutorial();
            return;
        }
        HoldBattle(false);
        if (UsesSkill(GetCurrentTutorialFlow()) && !IsFighting)
        {
            ClearPrevEffect();
            state = TutoState.Common;
            VisibleBlind(false);
            awaitsFight = true;
        }
        else
            Dispatch(flowQueue.Dequeue());
    }

    /// <summary>The row that runs next.</summary>
    public UTable_TutorialFlow GetCurrentTutorialFlow() => flowQueue.Peek();

    public void SetEndCallBack(Action? fn) => OnEndFn = fn;

    /// <summary>The battle ends, and no step may hold it still any more.</summary>
    public void Stop()
    {
        flowQueue.Clear();
        awaitsFight = false;
        if (isPlaying)
            AbandonStep();
        Object.SetActive(false);
    }

    void EndTutorial()
    {
        InvisibleUI();
        ClearPrevEffect();
        flowQueue.Clear();
        awaitsFight = false;
        curID = -1;
        state = TutoState.None;
        VisibleBlind(false);
        var ended = OnEndFn;
        OnEndFn = null;
        ended?.Invoke();
        Object.SetActive(false);
        HoldBattle(false);
    }

    internal static void HoldBattle(bool isHeld) => Battle?.SetGameSpeed(UQuorvinGameSpeed.EPriorityType.Tutorial, isHeld);

    // --- the views ---

    void ProcessMessage(UTable_TutorialFlow row)
    {
        if (row.HasFigure)
        {
            tutoEventScene.Object.SetActive(true);
            tutoEventScene.SetEventScene(row, row.IsFigureLeft ? DT.left : DT.right);
            tutoEventScene.SetCallback(NextStep);
        }
        else if (row.img_icon_left != 0 || row.img_icon_right != 0)
        {
            tutoDialogSet.Object.SetActive(true);
            tutoDialogSet.SetDialog(row, row.img_icon_left == 0 ? DT.right : DT.left);
            tutoDialogSet.SetCallback(NextStep);
        }
        if (row.guide_string == 0)
            return;
        tutoHelpMsg.Object.SetActive(true);
        tutoHelpMsg.SetMessge(Tables.GetGameStringTableText(row.guide_string));
    }

    void ProcessArrow(UTable_TutorialFlow row)
    {
        if (row.guide_box_type == 0)
            return;
        tutoArrow.Object.SetActive(true);
        tutoArrow.Reset();
        tutoArrow.SetArrow(row);
    }

    void InvisibleUI()
    {
        tutoEventScene.Object.SetActive(false);
        tutoDialogSet.Object.SetActive(false);
        tutoHelpMsg.Object.SetActive(false);
        tutoArrow.Object.SetActive(false);
    }

    void VisibleBlind(bool isShown)
    {
        gradation.SetActive(isShown);
        background.SetActive(isShown);
    }

    void ClearPrevEffect()
    {
        if (state != TutoState.Breakhighlight)
            return;
        breakTime.SetActive(false);
        SetSkillIconEffect(false);
    }

    /// <summary>At the beginning of the battle, as long as nothing is taught.</summary>
    public void StartMessage()
    {
        if (isPlaying || UInGamePlayerData.instance is not { IsFirstStageScene: true })
            return;
        startMsg.SetActive(true);
        lblStart.Get<Typewriter>()?.CharactersPerSecond = startMessgeSpeed;
        lblStart.Get<Typewriter>()?.Restart();
    }

    public void CloseStartMessage() => startMsg.SetActive(false);

    public void ClearCopyArrow()
    {
        copyArrowList.ForEach(World.Destroy);
        copyArrowList.Clear();
    }

    // --- the popup and the guide's mission ---

    public void OpenTutoPopup(int tableID, bool isGuide)
    {
        tutoPopup?.Object.SetActive(true);
        tutoPopup?.SetPopup(tableID, isGuide);
    }

    public void ClosePopup()
    {
        tutoPopup?.Reset();
        tutoPopup?.Object.SetActive(false);
    }

    /// <summary>Counts something that the player has done towards the guide's mission.</summary>
    public void QuestCheck(TutoGuide.TutoQuestTYpe type) => tutoGuide?.UpdateProgress(type);

    public void CloseGuide()
    {
        ClosePopup();
        tutoGuide?.Reset();
        tutoGuide?.Object.SetActive(false);
        NextStep();
    }

    // --- the heroes' skills ---

    public void EndSkill()
    {
        foreach (var hero in Heroes)
        {
            hero.MySkillSystemForRemote?.EndSkill(true);
            hero.UnReserveSkill(false);
            hero.SetChangeRimLightColor(ERimColorPriority.ReserveSkill, false);
            Battle?.gameplayHUD?.GetRemoteSkillHUD(hero)?.UnReserveSkillMark();
        }
    }

    public void ResetSkillCoolTime()
    {
        foreach (var hero in Heroes)
            hero.MySkillSystemForRemote?.InitAllSkillCoolTime();
    }

    /// <summary>Only over the buttons of heroes who are in the party.</summary>
    public void SetSkillIconEffect(bool vis)
    {
        foreach (var (slot, effects) in skillSelectEffect.Index())
        foreach (var effect in effects)
            effect.SetActive(vis && Battle?.GetLocalRemotePawn((ETeamSlotType)slot) != null);
    }

    public void SetSkillIconEffect(bool vis, ETeamSlotType slotType, ESkillEnumType skillType) =>
        EffectOf(slotType, skillType)?.SetActive(vis);

    public void SpawnTouchEffect(ETeamSlotType slotType, ESkillEnumType skillType)
    {
        if (state == TutoState.Breakhighlight && EffectOf(slotType, skillType) is { ActiveInHierarchy: true } effect)
            UIMainCameraTouch.instance?.SpawnEffect(camera.WorldToScreen(effect.Transform.Position), new Vector3(2));
    }

    SceneObject? EffectOf(ETeamSlotType slot, ESkillEnumType skill) =>
        skillSelectEffect.ElementAtOrDefault((int)slot)?.ElementAtOrDefault((int)skill);
}
