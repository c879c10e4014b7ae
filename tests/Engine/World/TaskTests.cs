/*
 * Checks how the tasks of a component are started, stopped and waited for, and how an EventList
 * calls methods by name. A task is an iterator that runs one slice, up to its next yield, at a
 * time. Worker's tasks write into a list, and the property Did of the test returns that list as
 * text and empties it, so an assertion sees what was written since the last reading.
 */
using System.Collections;

namespace Kestrin.Engine.Tests;

using World = Kestrin.Engine.World;

public class TaskTests : WorldTest
{
    /// <summary>
    /// The tests reach these methods through names in strings, so a renamed method fails when the
    /// test runs, not when it is compiled.
    /// </summary>
    sealed class Worker : Component
    {
        public readonly List<string> Did = [];

        IEnumerator Count()
        {
            for (var i = 0; ; i++)
            {
                Did.Add($"{i}");
                yield return null;
            }
        }

        IEnumerator StopsItself()
        {
            Did.Add("a");
            yield return null;
            // The running slice goes on to its next yield, so "b" is still written. "c" lies
            // behind that yield and isn't reached.
            StopTask("StopsItself");
            Did.Add("b");
            yield return null;
            Did.Add("c");
        }

        IEnumerator Outer()
        {
            yield return Named("Inner");
            Did.Add("after");
        }

        IEnumerator Inner()
        {
            Did.Add("inner");
            yield return Wait.Seconds(100);
            Did.Add("never");
        }

        IEnumerator WaitsFor(TaskHandle other)
        {
            yield return other;
            Did.Add("ended");
        }

        IEnumerator Sleep(double seconds)
        {
            yield return Wait.Seconds(seconds);
            // Writes the number of the frame, which tells when the wait ended.
            Did.Add($"{Clock.Frame}");
        }

        IEnumerator Fails()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }

        void Call() => Did.Add("call");
    }

    readonly Worker worker;

    public TaskTests() => worker = new SceneObject("worker").Add<Worker>();

    string Did
    {
        get
        {
            var did = string.Join(" ", worker.Did);
            worker.Did.Clear();
            return did;
        }
    }

    [Fact]
    public void The_first_slice_runs_inside_the_start_call_and_one_a_frame_follows()
    {
        worker.StartTask("Count");
        Assert.Equal("0", Did);
        Steps(2);
        Assert.Equal("1 2", Did);
        // A second Count writes its 0 at once beside the first, which has reached 2. Stopping by
        // name ends both, or the first would go on with 3 and 4.
        worker.StartTask("Count");
        worker.StopTask("Count");
        Steps(2);
        Assert.Equal("0", Did);
    }

    [Fact]
    public void A_task_that_stops_itself_finishes_its_slice()
    {
        worker.StartTask("StopsItself");
        Steps(3);
        Assert.Equal("a b", Did);
    }

    [Fact]
    public void Stopping_a_step_by_name_lets_its_waiter_go_on_and_stopping_the_waiter_ends_both()
    {
        worker.StartTask("Outer");
        Steps(1);
        worker.StopTask("Inner");
        Steps(1);
        Assert.Equal("inner after", Did);
        worker.StartTask("Outer");
        worker.StopTask("Outer");
        // A step of 1000 seconds is far beyond Inner's wait of 100, so "never" would show up if
        // Inner were still alive.
        Steps(1, 1000);
        Assert.Equal("inner", Did);
    }

    [Theory]
    [InlineData("Count")]
    [InlineData("Fails")]
    public void A_stopped_or_failed_task_counts_as_ended(string name)
    {
        if (name == "Fails")
            ExpectError("broken");
        // Fails throws in its second slice, during the first step, so the later StopTask meets a
        // task that has already ended. Count runs until that call.
        var other = worker.StartTask(name);
        worker.StartTask("WaitsFor", other);
        Steps(1);
        worker.StopTask(other);
        Steps(1);
        Assert.EndsWith("ended", Did);
    }

    [Fact]
    public void Waits_last_a_frame_at_least_and_stand_while_time_does()
    {
        worker.StartTask("Sleep", 0);
        Assert.Equal("", Did);
        Steps(1);
        Assert.Equal("1", Did);
        worker.StartTask("Sleep", 0.05);
        worker.StartTask("Count");
        // Count goes on frame by frame while the scaled time stands, but Sleep doesn't wake
        // although 0.15 seconds are stepped. It wakes in frame 5, after one, three and one steps.
        Clock.Scale = 0;
        Steps(3, 0.05);
        Assert.Equal("0 1 2 3", Did);
        worker.StopTask("Count");
        Clock.Scale = 1;
        Steps(1, 0.05);
        Assert.Equal("5", Did);
    }

    [Fact]
    public void Switching_the_object_off_ends_tasks_for_good_but_not_delayed_calls()
    {
        worker.StartTask("Count");
        // 0.02 seconds are more than one frame, so the call falls due after the object was
        // switched off and still comes.
        worker.CallLater("Call", 0.02);
        worker.Enabled = false;
        Steps(1);
        Assert.Equal("0 1", Did);
        worker.Object.SetActive(false);
        Assert.True(worker.StartTask("Count").IsDone);
        Steps(2);
        Assert.Equal("call", Did);
        worker.Object.SetActive(true);
        Steps(2);
        Assert.Equal("", Did);
    }

    [Fact]
    public void A_handler_gets_what_it_can_take()
    {
        var taker = new SceneObject("taker").Add<Taker>();
        var list = new EventList();
        list.Add(taker, "Flag");
        list.Add(taker, "Kind", 2);
        list.Add(taker, "Kind", new Reading(taker, "Next"));
        list.Add(taker, "Change", list);
        list.Fire();
        // Without an argument the flag is false. 2 becomes Tuesday, and the 5 read from Next
        // becomes Friday, as Sunday is 0.
        Assert.Equal([false, DayOfWeek.Tuesday, DayOfWeek.Friday, "changed"], taker.Got);
        World.DestroyNow(taker.Object);
        list.Fire();
        Assert.Equal(4, taker.Got.Count);
    }

    sealed class Taker : Component
    {
        public readonly List<object> Got = [];
        int Next { get; set; } = 5;

        void Flag(bool on) => Got.Add(on);

        void Kind(DayOfWeek day) => Got.Add(day);

        void Change(EventList list)
        {
            // Changes the list in the middle of its own firing, which must still come to an end.
            list.Set(this, "Flag", Next = 1);
            Got.Add("changed");
        }
    }
}
