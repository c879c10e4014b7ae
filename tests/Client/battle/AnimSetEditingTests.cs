/*
 * Tests how sets of actions are read from XML and JSON, changed, and converted to the binary form.
 * Most tests load a short text into a fresh set and read back its actions and notifies; mistakes
 * in the text are looked for in Log. The last test takes the longer path: MakeBinary stores the
 * converted set, loads it again, and an instance is made from the result.
 */
using System.Text;
using System.Text.Json;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class AnimSetEditingTests : WorldTest
{
    /// <summary>
    /// Four of the five notifies are of a known kind. Count says 1 and isn't heeded. The priorities
    /// 2, 3, 1 and none at all are out of order on purpose, for the test of sorting.
    /// </summary>
    const string Xml = """
        <AnimSet><AnimSequenceList><AnimSequence Name="Run"><AnimNotifyList Count="1">
          <Notify NotifyType="UNotify_Hittable" Priority="2" />
          <Notify NotifyType="UNotify_Unheard" />
          <Notify NotifyType="UNotify_HiddenCHA" Priority="3" />
          <Notify NotifyType="UNotify_Movable" Priority="1" StartFrame="5" />
          <Notify NotifyType="UNotify_State" stateType="1" />
        </AnimNotifyList></AnimSequence></AnimSequenceList></AnimSet>
        """;

    readonly UAnimSet set = UAnimNotifySystem.CreateAnimSet();

    static TextAsset Asset(string text) => new(Encoding.UTF8.GetBytes(text));

    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 0)]
    public void An_unknown_notify_is_reported_and_the_rest_is_read(bool ignoresNotifies, int notifies)
    {
        // Log is shared, so lines from before would spoil the search.
        Log.Clear();
        set.LoadFromFile(Asset(Xml), ignoresNotifies);
        Assert.Equal(notifies, set.GetActionSequenceByName("Run")!.GetNotifyCount());
        Assert.Equal(!ignoresNotifies, Log.Lines.Any(line => line.Text == "found not anim notify class - UNotify_Unheard"));
    }

    /// <summary>
    /// The first text breaks off inside the second action and the second has a word where a number
    /// belongs. In both, Idle was complete before the mistake and must stay, with one line in the
    /// log.
    /// </summary>
    [Theory]
    [InlineData("""{"AnimSet":{"AnimSequenceList":{"AnimSequence":[{"Name":"Idle"},{"Name":"Run","frameLe""", 1)]
    [InlineData("""{"AnimSet":{"AnimSequenceList":{"AnimSequence":[{"Name":"Idle"},{"frameLength":"long"}]}}}""", 1)]
    [InlineData("nonsense", 0)]
    public void The_actions_before_a_mistake_in_JSON_stay(string json, int actions)
    {
        Log.Clear();
        set.LoadFromFileJSON(Asset(json), false);
        Assert.Equal(actions, set.GetSequenceCount());
        Assert.Single(Log.Lines);
    }

    [Fact]
    public void One_action_is_read_from_JSON()
    {
        var run = new UAnimSequence();
        set.LoadActionSequenceJSON(
            """
            {"Name": "Run", "frameLength": 12, "AnimNotifyList": {"Count": 9, "NotifyList": [
              {"NotifyType": "UNotify_Hittable", "StartFrame": 3}, {"NotifyType": "UNotify_Movable"}]}}
            """,
            run
        );
        // Two notifies are counted, whatever Count says.
        Assert.Equal(("Run", 12, 2, 3), (run.Name, run.Data.frameLength, run.GetNotifyCount(), run.Notifies[0].StartFrame));
        // Unlike the reading of a whole set, this throws on a mistake, and the action keeps its
        // old name although the new one stood before the mistake.
        Assert.ThrowsAny<JsonException>(() => set.LoadActionSequenceJSON("""{"Name": "Walk", """, run));
        Assert.Equal("Run", run.Name);
    }

    [Fact]
    public void Sorted_notifies_say_how_the_action_begins()
    {
        set.LoadFromFile(Asset(Xml), false);
        var run = set.ActionSequences[0];
        // Sorting goes by priority, and one that isn't given is 0, which puts the state first.
        // Sort also fills in how the action begins: the state's type 1, movable and hittable.
        run.Sort();
        Assert.Equal([0, 1, 2, 3], run.Notifies.Select(notify => notify.Priority));
        Assert.Equal((1, true, true), (run.Data.startActionState, run.Data.startMovable, run.Data.startHittable));
        // A notify that the action already holds is refused.
        Assert.False(run.AddNotify(run.Notifies[0]));

        // Without a state in front, the notify of moving is the first one and is passed over.
        run.RemoveNotify(run.Notifies[0]);
        // Sort leaves this value alone now, so it is cleared by hand; the state goes back to 0
        // with its notify gone.
        run.Data.startHittable = false;
        run.Sort();
        Assert.Equal((0, false), (run.Data.startActionState, run.Data.startHittable));
    }

    [Fact]
    public void New_actions_get_names_of_their_own()
    {
        // A name that is taken gets _0 behind it, as often as needed: Run, Run_0, Run_0_0. Lengths
        // are cut to whole frames, so 0.99 seconds, or 29.7 frames, become 29.
        foreach (var seconds in (float[])[1.5f, 0.99f, 1])
            set.AddActionSequence("Run", seconds);
        // A place outside the list is refused; the swap of 0 and 2 then turns the order of the
        // three around.
        Assert.False(set.SwapAnimSequence(0, 5));
        Assert.True(set.SwapAnimSequence(0, 2));
        Assert.Equal(
            ["Run_0_0 30", "Run_0 29", "Run 45"],
            set.ActionSequences.Select(action => $"{action.Name} {action.Data.frameLength}")
        );
    }

    [Fact]
    public void A_converted_set_plays_until_it_is_given_up()
    {
        // Make and Load go through the storage, which is held in memory here.
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        var converter = new SceneObject("Converter").Add<MakeBinary>();
        converter.textAsset = Asset(Xml);
        converter.Make();
        converter.Load();
        Assert.Equal(1, converter.animSetData!.count);
        var run = UAnimNotifySystem.CreateAnimSetInstance(converter.animSetData!).GetActionSequenceByName("Run")!.ActionSeq;
        // The converted action has 3 notifies, where reading the XML alone gives 4.
        Assert.Equal(3, run.GetNotifyCount());

        // Reading Instance makes sure that there is one to reset. The reset then takes the
        // notifies out of actions that somebody may still hold.
        _ = UResourceDelegator.Instance;
        UResourceDelegator.Reset();
        Assert.Empty(run.Notifies);
    }
}
