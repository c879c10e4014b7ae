using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(modes)
public class UGameplayInfo_Tutorial : UGameplayInfo_Adventrue
{
    public void TutorialExit() { }
}

public class UGameplayInfo_Chronicle : UGameplayInfo_Adventrue;

public class UGameplayInfo_SkillPreview : UGameplayInfo_Adventrue;

public class UGameplayInfo_RegionRaid : UGameplayInfo_Adventrue;

public class UGamePlayInfo_GoAndStop : UGameplayInfo_Adventrue;

public class UGameplayHUD_Tutorial : UGameplayHUD_Adventrue;

public class UGameplayHUD_Chronicle : UGameplayHUD_Adventrue;

public class UGameplayHUD_SkillPreview : UGameplayHUD_Adventrue;

public class UGameplayHUD_RegionRaid : UGameplayHUD_Adventrue;

public class UGameplayHUD_GoAndStop : UGameplayHUD_Adventrue;

public sealed class UCutSceneManager : Component
{
    public static bool isActive => false;

    // UNBUILT(story): there are no cut-scenes yet, so each is over at once.
    public static void LoadCutScene(string scene, string section, bool isGallery, Action finished) => finished();
}

public sealed class UIGuildRaid_Result : Component
{
    public enum EState
    {
        EState_Inactive,
        EState_Move,
        EState_Complete,
        EState_YouDied,
    }

    public bool isGiveUp { get; set; }
    public bool isPlayEndButtonAnimation { get; private set; }

    public void OnChangeState(EState newState, bool isForceUpdate) { }

    public void OnGiveUp() { }

    public void OnTimeOver() { }

    public static bool bUserCanGiveup { get; set; }
    public static bool bTimeOver { get; set; }
}

public sealed class UIRegionRaid_Result : Component
{
    public enum EState
    {
        EState_Inactive,
        EState_Complete = 2,
    }

    public bool isStageFail { get; set; }

    public void OnChangeState(EState newState, bool isForceUpdate) { }

    public void OnGiveUp() { }

    public void OnTimeOver() { }

    public static bool bUserCanGiveup { get; set; }
    public static bool bTimeOver { get; set; }
}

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
