using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Festival.Puzzle.Help;

/// <summary>Explains the puzzle. The launcher has it at hand; everywhere else it is a scene of its own.</summary>
public sealed class MainCtrl : UIBasePopupCtrl
{
    public SceneObject root;
    public ClipPlayer anim;
    public bool isSinglePlay;

    public static void Load(UIBaseCtrl from, Action<UIBaseCtrl> then) =>
        from.OpenWindowOnce(UGameStatices.CONST_FestivalPuzzleHelp, "TeamInfomationCtrl", then);

    public void Open()
    {
        root.SetActive(true);
        anim.Replay("UI_Animation_Puzzle_Help");
        SetActivePopupID();
    }

    public override void CloseWindow()
    {
        GetUIBaseChildComponent<Play.MainCtrl>()?.NextMainSequence();
        SetReleasePoupID();
        if (isSinglePlay)
            root.SetActive(false);
        else
            World.Unload(Object);
    }
}
