using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(stage)
public sealed class UIStageFailCtrl : Component
{
    public enum EStageFailState
    {
        EState_Inactive,
        EState_YouDied,
    }

    public EStageFailState State { get; private set; }
    public bool IsPlayEndButtonAnimation { get; private set; }

    public void OnChangeState(EStageFailState newState) { }

    public void OnTimeOver() { }

    public void OnPauseMenu_UserGiveup() { }

    public static bool bUserCanGiveup { get; set; }
    public static bool bTimeOver { get; set; }
    public static bool isGameOver { get; set; }
}
