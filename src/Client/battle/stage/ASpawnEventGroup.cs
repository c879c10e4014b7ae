using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The events of a zone; it passes on what the director tells it to those that have not shut down.</summary>
public class ASpawnEventGroup : Component
{
    public ASpawnEventComponent?[] eventComps = [];

    /// <summary>For the author's overview; each event names its second one itself.</summary>
    public ASecondEventComponent?[] secondEventComps = [];
    public AEndTriggerComponent endTrigger = new();

    public void OnEnterEvent()
    {
        foreach (var one in eventComps)
            one?.OnEnterEvent();
    }

    public void OnMonsterBattle(int spawnKey) =>
        StageScript.Tell(eventComps, spawnKey, static (one, key) => one.OnBattleMonster(key));

    public void OnMonsterHealth(AMonsterPawn monster) =>
        StageScript.Tell(eventComps, monster, static (one, hurt) => one.OnMonsterHealth(hurt));

    public void OnDeadMonster(int spawnKey) =>
        StageScript.Tell(eventComps, spawnKey, static (one, key) => one.OnDeadMonster(key));

    public void OnEventResponse(int eventKey)
    {
        foreach (var one in eventComps)
            if (StageScript.IsLive(one) && one.uniqueKey == eventKey)
                one.OnResponse();
    }

    public void OnStopEventTrigger()
    {
        foreach (var one in eventComps)
            one?.OnShutdown();
    }
}

/// <summary>One monster whose death ends the zone at once, whoever else lives or is still to come.</summary>
[AuthoredRecord]
public sealed class AEndTriggerComponent
{
    /// <summary>Its spawn key; nobody has -1.</summary>
    public int stageClearBattleUniqueKey = -1;

    public void OnDeadMonster(int inSpawnUniqueKey)
    {
        if (inSpawnUniqueKey != stageClearBattleUniqueKey)
            return;
        UGameplayInfo.instance?.OnAllKillMonster(true, false);
        ASpawnKismet.instance?.OnStopEventTrigger();
        ASpawnKismet.instance?.OnStopSpawnTrigger();
        UGameplayInfo.instance?.OnFinishedSpawnKismet();
    }
}
