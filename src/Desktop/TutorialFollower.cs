using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UIGTutoMgr;
using Overlay = Kestrin.Client.Tutorial.MainCtrl;

namespace Kestrin;

/// <summary>
/// Plays tutorials as a newcomer does, by using what is pointed at. It gives pieces of a drive script, each to be played before the
/// next is asked for.
/// </summary>
/// <param name="pictures">Where a picture of each row goes, with the beginning of its name; nothing for none.</param>
sealed class TutorialFollower(string? pictures = null)
{
    /// <summary>Seconds of the game without a new row, after which the player counts as stuck.</summary>
    const double Patience = 400;

    /// <summary>What leads on where no tutorial points.</summary>
    static readonly string[] onward = ["skipBtn", "nextBtn", "skipButton", "regBtn"],
        pageButtons = ["nextPageBtn", "closePagesBtn", "Next"],
        firstAreasPath = ["StartPlace", "Place5", "Place9", "Place10", "Place11", "EndPlace"];

    /// <summary>Numbered on through a whole script.</summary>
    static readonly HashSet<int> pictured = [];

    /// <summary>The rows of the flow that were shown.</summary>
    public HashSet<int> Seen { get; } = [];

    public static Overlay? Shown => World.Find<Overlay>() is { IsShowingStep: true } overlay ? overlay : null;
    public static UIGTutoMgr? Teaching =>
        Instance is { isPlaying: true, Object.ActiveInHierarchy: true } manager ? manager : null;

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;

    /// <summary>The step "follow 231 [pictures]" of a drive script: until this tutorial has been the current one and is over.</summary>
    public static IEnumerable<string> Follow(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (!int.TryParse(words[0], out var tutorial))
            throw new FormatException($"'{words[0]}' is no tutorial's number");
        var hasBegun = false;
        return new TutorialFollower(words.ElementAtOrDefault(1)).WalkUntil(() =>
        {
            var isCurrent = Player.currentTutorialID == tutorial;
            hasBegun |= isCurrent;
            return hasBegun && !isCurrent;
        });
    }

    public IEnumerable<string> WalkUntil(Func<bool> isDone)
    {
        var since = Clock.RealTime;
        for (var rows = 0; !isDone(); )
        {
            if (Seen.Count > rows)
            {
                rows = Seen.Count;
                since = Clock.RealTime;
            }
            if (Clock.RealTime - since > Patience)
                throw new FormatException(
                    $"stuck at the row {Instance?.curID}/{Player.currentTutorialFlowID} before {string.Join(' ', Driver.Seen().Where(w => w.Object.Get<Collider>() != null).Select(w => w.Object.Name))}"
                );
            if (Shown is { } overlay)
                yield return FollowMenu(overlay);
            else if (Teaching is { } manager && FollowBattle(manager) is { } lines)
                yield return lines;
            else
                yield return GoOnAlone();
        }
    }

    string FollowMenu(Overlay overlay)
    {
        var row = Tables.GetTutorialFlowTable(Player.currentTutorialFlowID)!;
        if (!Seen.Add(row.id))
            throw new FormatException($"the row {row.id} doesn't end");
        if (row.HasTarget != (overlay.Target != null))
            throw new FormatException($"the row {row.id} finds no {row.next_step_condition}");
        var act =
            row.id == Overlay.CHAIN_HERO_REG ? $"carry {At(overlay.Target!)} {At(World.Find("tag")!)}"
            : row.enable_button_event != 0 ? Tap(overlay.Target!)
            : "click Next";
        return $"{Picture(row.id)}\ncheck texts\n{act}";
    }

    string? FollowBattle(UIGTutoMgr manager)
    {
        Seen.Add(manager.curID);
        var isNew = pictures != null && !pictured.Contains(manager.curID);
        var picture = Picture(manager.curID);
        var box = World.FindAll<TButtonEventListner>().FirstOrDefault()?.Object;
        if (Array.Find(pageButtons, name => World.Find(name) != null) is { } button)
            return $"{picture}\ncheck texts\nclick {button}";
        // Here the battle itself goes on.
        if (box == null || manager.state == TutoState.DragSkillCancel)
            return isNew ? picture : null;
        return manager.state is TutoState.DragSkill or TutoState.VirtualDragSkill or TutoState.DragSkillBothSides
            ? $"{picture}\n{Drag(box, NearestMonster())}"
            : $"{picture}\n{Tap(box)}";
    }

    /// <summary>Between the steps the player goes on and uses skills, too. Asked to break a boss, they wait for its weak moment.</summary>
    static string GoOnAlone()
    {
        if (World.Find(firstAreasPath[0]) != null)
            return $"sleep 1\npress {string.Join("\nmove ", firstAreasPath.Select(place => At(World.Find(place)!)))}\nrelease";
        if (Array.Find(onward, name => World.Find(name) is { } o && Driver.CanClick(o)) is { } name)
            // It may be gone by the next frame, as the end of an animation is.
            return $"{Tap(World.Find(name)!)}\nsleep 0.3";
        var boss = Teaching is { IsGuideMission: true } ? World.Find<ABossMonsterPawn>() : null;
        UInGamePlayerData.instance?.isAutoReserveSkill = boss == null;
        return boss is { IsSpotNCState: true } ? $"{Tap(Instance!.unitSkillPoint[0])}\nsleep 2" : "sleep 0.1";
    }

    string Picture(int row) =>
        pictures == null || !pictured.Add(row) ? "sleep 0.2" : $"sleep 2\nshot {pictures}{pictured.Count:00}-{row}.png";

    public static string At(SceneObject o)
    {
        var at = o.Transform.Position * Graphics.Height / 2;
        return $"{Graphics.Width / 2 + at.X:0},{Graphics.Height / 2 - at.Y:0}";
    }

    static string Tap(SceneObject o) => $"press {At(o)}\nrelease";

    public static string Drag(SceneObject box, string to) => $"press {At(box)}\nmove 640,300\nmove {to}\nsleep 0.1\nrelease";

    public static string NearestMonster()
    {
        var leader = UGameplayInfo.instance!.GetLocalLeaderRemote()!;
        var monster = UGameplayInfo.instance.SceneSpawnMonsters.MinBy(m =>
            Vector3.Distance(m.ActorPosition, leader.ActorPosition)
        )!;
        var at = Camera.Main!.WorldToScreen(monster.ActorPosition);
        return $"{at.X:0},{Graphics.Height - at.Y:0}";
    }
}
