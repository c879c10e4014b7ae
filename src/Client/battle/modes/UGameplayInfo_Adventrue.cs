using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(stage)
/// <summary>Runs a stage: a party against the monsters of one zone after another.</summary>
public partial class UGameplayInfo_Adventrue : UGameplayInfo
{
    public ARemoteSpawnPoint? RemoteSpawnPoint { get; private set; }
    public UGameplayHUD_Adventrue? GAMEPLAYHUD_ADVENTRUE => gameplayHUD as UGameplayHUD_Adventrue;
    public virtual UGameplayAdventruePrefabs? MODERESOURCE_ADVENTRUE => modeGameResources as UGameplayAdventruePrefabs;

    public override void PostAwake()
    {
        RemoteSpawnPoint = World.Find<ARemoteSpawnPoint>();
        PlayerSpawnPosition = RemoteSpawnPoint?.Transform.Position ?? Vector3.Zero;
        base.PostAwake();
        Complete_PostAwake();
    }

    public override void Complete_PostAwake()
    {
        PlaceParty(PlayerSpawnPosition, RemoteSpawnPoint?.Transform.Rotation ?? Quaternion.Identity);
        base.Complete_PostAwake();
    }

    public override void PreStart()
    {
        base.PreStart();
        LeaderRemotePawn?.Object.Send(nameof(ARemoteLeaderPawn.PreStart_LeaderRemote));
        localCamera?.SetChangeTarget(LeaderRemotePawn?.Transform, true);
    }

    public override void OnStarted() => gameplayHUD?.Start_Initialize();

    public override void OnEnterStage()
    {
        base.OnEnterStage();
        UInGamePlayerData.instance?.PostAwake(
            Player.netPlayerData.CurrStageTeamData,
            Player.playerSceneData.firstStageSceneTableID
        );
    }

    public virtual void OnStageClear() { }

    public virtual void OnStageFail() { }

    public virtual void OnFinished_MoveOver() { }
}
