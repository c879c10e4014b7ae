using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(modes)
public class UGameplayInfo_Tutorial : UGameplayInfo_Adventrue
{
    public void TutorialExit() { }
}

public class UGameplayHUD_Tutorial : UGameplayHUD_Adventrue;

// UNBUILT(modes)
/// <summary>Leads the player through a tutorial within a battle.</summary>
public sealed class UIGTutoMgr : Component
{
    public static UIGTutoMgr? instance { get; private set; }

    /// <summary>The row of the flow that was begun last.</summary>
    public int curID { get; private set; }

    /// <summary>The running step is of the kind GuideMission.</summary>
    public bool IsGuideMission => false;

    /// <summary>Counts something that the player has done towards the guide's mission.</summary>
    public void QuestCheck(TutoGuide.TutoQuestTYpe type) { }
}

public sealed class TutoGuide : Component
{
    public enum TutoQuestTYpe
    {
        None,
        FullBreak,
        UseChainSkill,
        UseBreak,
    }
}
