using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(stage)
public sealed class UIStageClearCtrl : Component
{
    public enum EStageClearState
    {
        EState_Inactive,
        EState_Move,
        EState_Title,
        EState_StageExp,
        EState_ResultBox,
        EState_Reward,
    }

    public EStageClearState State { get; private set; }
    public bool IsPlayEndButtonAnimation { get; private set; }

    public void OnChangeState(EStageClearState newState) { }
}
