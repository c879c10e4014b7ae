namespace Kestrin.Client.Battle;

// UNBUILT(stage)
public class UGameplayHUD_Adventrue : UGameplayHUD
{
    public UIObjects_Adventrue? uiObjects_Adventrue { get; protected set; }
    public UIStageClearCtrl? StageClearCtrl { get; protected set; }
    public UIStageFailCtrl? StageFailCtrl { get; protected set; }
}
