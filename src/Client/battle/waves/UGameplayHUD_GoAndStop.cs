using System.Collections;
using Kestrin.Client.GoAndStop;
using Kestrin.Client.GoAndStop.InGame;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using Confirm = Kestrin.Client.GoAndStop.InGame.Confirm;
using Fail = Kestrin.Client.GoAndStop.InGame.Fail;
using WaveStart = Kestrin.Client.GoAndStop.InGame.WaveStart;

namespace Kestrin.Client.Battle;

/// <summary>The HUD of the festival's waves. It has the run's panels in place of a stage's results, and their banner starts the fight.</summary>
public class UGameplayHUD_GoAndStop : UGameplayHUD_Adventrue
{
    static UInGamePlayerData? Run => UInGamePlayerData.instance;

    /// <summary>The next team waits in the corner where stages count the blows.</summary>
    protected override float BreakTimeDrop => 100;

    public override void PostAwake_Initialize()
    {
        MakeWaveStartScene();
        MakeWaveFailScene();
        MakeConfirmAndResultScene();
        base.PostAwake_Initialize();
        // Bosses have no introduction here: it would hold back the run's banner, which starts the fight.
        spawnBossCamAnim = null;
    }

    protected override void PlaceResults(UGameplayAdventruePrefabs templates) { }

    void MakeWaveStartScene()
    {
        if (Run is { waveStartMainCtrl: null })
            StartTask(WavePanel.Load<WaveStart.MainCtrl>(UGameStatices.CONST_GoAndStopStart, GoAndStopStartInit));
    }

    void MakeWaveFailScene()
    {
        if (Run is { goAndStopFailMainCtrl: null })
            StartTask(WavePanel.Load<Fail.MainCtrl>(UGameStatices.CONST_GoAndStopFail, GoAndStopFailInit));
    }

    void MakeConfirmAndResultScene()
    {
        if (Run is { goAndStopConfirmAndResultMainCtrl: null })
            StartTask(WavePanel.Load<Confirm.MainCtrl>(UGameStatices.CONST_GoAndStopConfirm, GoAndStopInit));
    }

    static void GoAndStopStartInit(WaveStart.MainCtrl panel) => Run?.waveStartMainCtrl = panel;

    static void GoAndStopFailInit(Fail.MainCtrl panel) => Run?.goAndStopFailMainCtrl = panel;

    static void GoAndStopInit(Confirm.MainCtrl panel) => Run?.goAndStopConfirmAndResultMainCtrl = panel;

    public override void PreStart_Initialize()
    {
        base.PreStart_Initialize();
        // The team before may have had no tag hero.
        if (UGameplayInfo.instance?.GetLocalRemotePawn(ETeamSlotType.TeamSlot_TagForLeader) != null)
            uiObjects_Adventrue?.chainGaugePlayer?.OnEnableChainGauge();
    }

    public override bool StartCinemaBeginScene()
    {
        var isFirstWave = Run is { isGoAndStopFirstEnter: true };
        Run?.isGoAndStopFirstEnter = false;
        if (isFirstWave && base.StartCinemaBeginScene())
            return true;
        OnFinishedCinematicFadeOut();
        StartTask(Cor_TopObjApper());
        return true;
    }

    public override void OnFinishedCinematicFadeOut()
    {
        CinematicFirstScene?.backgroundNoTouch?.Object.SetActive(false);
        CinematicFirstScene?.skipFadeOut?.Object.SetActive(false);
        IsPlayingCinematic = false;
        isEnableGameplayTime = true;
        StartTask(Announce());
    }

    /// <summary>Without an opening the panels may still be loading, and the player may have paused meanwhile.</summary>
    IEnumerator Announce()
    {
        while (Run is { waveStartMainCtrl: null } or { nextTeamMainCtrl: null } || uiPauseMenu is { IsShow: true })
            yield return null;
        // The run may have been given up in that pause.
        if (Run is { IsGameplayOver: true })
            yield break;
        Run?.waveStartMainCtrl?.Make();
        Run?.nextTeamMainCtrl?.UpdateWaveCount();
    }

    public override void ResetSkill()
    {
        // The last team may have fallen while its chain skill was aimed.
        SetHidePlayerSkillHUD(false);
        foreach (var slot in WaveRun.Places)
            PlayerSkillHUDs[(int)slot]?.PostAwake(slot, ESpawnActorType.Spawn_LocalRemote);
    }
}
