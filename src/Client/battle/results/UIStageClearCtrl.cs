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

    public EStageClearState state { get; private set; }
}
