using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Automatic play: its button, and the skills that it reserves for the party.</summary>
public partial class UGameplayInfo
{
    /// <summary>The button's pictures, one for each kind of play from manual on.</summary>
    const int FirstAutoImage = 3411;

    /// <summary>Buffs go with the skills that do damage.</summary>
    protected List<ESkillAIType> autoSkillCheckPriority { get; } =
    [ESkillAIType.Uncontrol, ESkillAIType.Heal, ESkillAIType.Damage];

    // The skills that are ready, gathered anew for each choice.
    protected List<FSkillDateRemote> enableDamageAndBuffSkillDatas { get; } = [];
    protected List<FSkillDateRemote> enableBreakSkillDatas { get; } = [];
    protected List<FSkillDateRemote> enableHealSkillDatas { get; } = [];

    // Seconds between two choices, and between two looks for a monster to break.
    public float MinAutoReserveTime { get; protected set; }
    public float MaxAutoReserveTime { get; protected set; }
    protected float breakSkillAutoReserveTime { get; set; }

    void ClearSkillLists()
    {
        ClearReadySkills();
        postChainDiePawns.Clear();
        hiddenForChainSkill.Clear();
    }

    void ClearReadySkills()
    {
        enableDamageAndBuffSkillDatas.Clear();
        enableBreakSkillDatas.Clear();
        enableHealSkillDatas.Clear();
    }

    // --- choosing ---

    public virtual void OnUpdateAutoSkill(ARemoteLeaderPawn? inLeader)
    {
        if (!inLeader.Lives() || inLeader.IsDeath)
            return;
        if (!Kind.HasVersusRules)
            UpdateBreakSpotAutoSkill(inLeader);
        UpdateNormalAutoSkill(inLeader);
    }

    /// <summary>Answers a monster's weak moment with a skill that breaks.</summary>
    public void UpdateBreakSpotAutoSkill(ARemoteLeaderPawn inLeader)
    {
        if (inLeader.RemainingAutoBreakSkill > 0)
            inLeader.RemainingAutoBreakSkill -= ActorDeltaTime;
        else if (!IsAnyMonsterWeak)
            inLeader.RemainingAutoBreakSkill = breakSkillAutoReserveTime;
        else if (MayChooseFor(inLeader))
        {
            GatherReadySkills(inLeader);
            if (ReserveOneOf(enableBreakSkillDatas, inLeader))
                inLeader.RemainingAutoBreakSkill = breakSkillAutoReserveTime;
        }
    }

    public virtual void UpdateNormalAutoSkill(ARemoteLeaderPawn inLeader)
    {
        if (inLeader.RemainingAutoSkill > 0)
        {
            inLeader.RemainingAutoSkill -= ActorDeltaTime;
            return;
        }
        if (!MayChooseFor(inLeader))
            return;
        GatherReadySkills(inLeader);
        enableDamageAndBuffSkillDatas.AddRange(enableBreakSkillDatas);
        foreach (var kind in autoSkillCheckPriority)
            if ((kind != ESkillAIType.Uncontrol || IsAnyMonsterWeak) && ReserveOneOf(ListFor(kind), inLeader))
                return;
    }

    bool IsAnyMonsterWeak => Array.Exists(SceneSpawnMonsters, static monster => monster.IsSpotNCState);

    /// <summary>Not during a chain skill, nor while the player aims.</summary>
    protected bool MayChooseFor(ARemoteLeaderPawn leader) =>
        !isTagChainSkill && !(leader.IsLocalPlayer && draggableSkill.Lives());

    List<FSkillDateRemote>? ListFor(ESkillAIType kind) =>
        kind switch
        {
            ESkillAIType.Buff or ESkillAIType.Damage => enableDamageAndBuffSkillDatas,
            ESkillAIType.Uncontrol => enableBreakSkillDatas,
            ESkillAIType.Heal => enableHealSkillDatas,
            _ => null,
        };

    void GatherReadySkills(ARemoteLeaderPawn leader)
    {
        ClearReadySkills();
        foreach (var hero in GetRemotes(leader))
            if (hero is { IsTagRemote: false })
                foreach (var type in SkillSlots.Both)
                    GatherIfReady(hero, type);
        GatherIfReady(GetRemotePawn(leader, ETeamSlotType.TeamSlot_TagForLeader), ESkillEnumType.ChainSkill);
    }

    void GatherIfReady(ARemotePawn? hero, ESkillEnumType type)
    {
        if (
            hero?.MySkillSystemForRemote is { } skills
            && skills.IsAutoEnableReserveSkill(type)
            && skills.GetRemoteSkill(type) is { } skill
        )
            ListFor(skill.SkillAIType)?.Add(skill);
    }

    bool ReserveOneOf(List<FSkillDateRemote>? skills, ARemoteLeaderPawn leader)
    {
        if (SelectAutoSkill(skills) is not { } chosen)
            return false;
        chosen.OwnerPawn?.ReserveSkill(chosen.enumType, false);
        leader.RemainingAutoSkill = Rng.Float(MinAutoReserveTime, MaxAutoReserveTime);
        return true;
    }

    /// <summary>Draws by the skills' rates of use; the first has one lot more than its rate.</summary>
    public FSkillDateRemote? SelectAutoSkill(List<FSkillDateRemote>? inSkills)
    {
        if (inSkills == null)
            return null;
        var total = 0;
        foreach (var skill in inSkills)
        {
            total += skill.table?.use_rate ?? 0;
            skill.autoSkill_EnableRateValue = total;
        }
        var lot = Rng.Int(0, total);
        foreach (var skill in inSkills)
            if (skill.autoSkill_EnableRateValue >= lot)
                return skill;
        return null;
    }

    // --- the button ---

    /// <summary>Changes between walking by itself and also using skills; the latter has to be earned by clearing a stage.</summary>
    public virtual void OnPressAutoButton()
    {
        var next = EBattleGameAutoType.Manual;
        if (IsAutoType(EBattleGameAutoType.Auto))
            next = EBattleGameAutoType.SemiAuto;
        else if (IsAutoType(EBattleGameAutoType.SemiAuto))
        {
            var isEarned = Player.playerSceneData.IsClearStage(
                Tables.GetClientDataToInt(EClientGameDataID.AutoSkillEnableStageID)
            );
            next = isEarned ? EBattleGameAutoType.Auto : EBattleGameAutoType.SemiAuto;
            if (!isEarned)
                gameplayHUD?.LockNotice?.AutoSkillLockPopup((int)UStringDefine.EStrID.AutoSkillLockDesc);
        }
        SetChangeAutoType(next);
    }

    public virtual void SetChangeAutoType(EBattleGameAutoType inType, bool isForce = false, bool isNotSave = false)
    {
        if (!isForce && inType == SavedAutoType)
            return;
        if (UInGamePlayerData.instance is { } stage)
        {
            stage.isPlayingAutoMoving = stage.isBestFindEnemy = inType != EBattleGameAutoType.Manual;
            stage.isAutoReserveSkill = inType == EBattleGameAutoType.Auto;
        }
        SetChangeAutoButtonImage(inType);
        gameplayHUD?.UIAutoButtonAnim?.Object.SetActive(inType == EBattleGameAutoType.Auto);
        if (!isNotSave)
            SavedAutoType = inType;
        KeepChoice(isForce);
    }

    /// <summary>
    /// The game may be closed in the midst of a battle, so what the player chooses there is saved at once. What is forced is what a
    /// battle begins with, at times only for itself.
    /// </summary>
    static void KeepChoice(bool isForced)
    {
        if (!isForced)
            UClientGameDataUtil.SaveClientData();
    }

    /// <summary>The player's choice; versus and the territory war each keep their own.</summary>
    public virtual EBattleGameAutoType SavedAutoType
    {
        get => UClientGameDataUtil.clientData.battleGameAutoType;
        protected set => UClientGameDataUtil.clientData.battleGameAutoType = value;
    }

    public void SetChangeAutoButtonImage(EBattleGameAutoType inType)
    {
        if (inType is >= 0 and < EBattleGameAutoType.Max)
            SetButtonImage(gameplayHUD?.UIAutoButton, FirstAutoImage + (int)inType);
    }

    public bool IsAutoType(EBattleGameAutoType inType) => UClientGameDataUtil.clientData.battleGameAutoType == inType;
}
