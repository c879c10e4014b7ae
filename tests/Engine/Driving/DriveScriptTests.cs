/*
 * Plays small text scripts against a scene built from XML in memory and checks which steps succeed
 * and how failures are worded. The constructor registers and loads the scene "Desk"; scripts then
 * click its widgets, and the Desk component turns clicks on the bell into label text that later
 * steps can expect. Most tests run a script to its end with DriveScript.Play, where null means
 * success; one advances it frame by frame.
 */
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

public class DriveScriptTests : WorldTest
{
    public DriveScriptTests()
    {
        Resources.Add(
            new MemorySource(
                (
                    "scenes/Desk.xml",
                    """
                    <scene layer="UI">
                      <object><UIRoot /><camera orthographic="true" size="1" near="-100" far="100"><UICamera /></camera>
                        <panel>
                          <object id="ctrl"><Desk note="#note" /></object>
                          <label id="note" text="[FF0000]Quiet[-]" at="0 200" size="300 30" />
                          <button id="bell" size="100 50" click="#ctrl.Ring"><label text="Ring" size="90 30" /></button>
                          <area id="sheet" at="400 0" size="200 200" /><button id="below" at="400 0" size="50 50" depth="-1" />
                        </panel>
                      </object>
                    </scene>
                    """
                )
            )
        );
        // The scene source must be known before Load can find "Desk" by its name.
        Engine.World.AddScenes(new SceneFiles());
        Engine.World.Load("Desk");
    }

    [Fact]
    public void AScreenThatStaysOverLoadsIsWaitedForByItsScene()
    {
        Engine.World.Step();
        var screen = Engine.World.Active!.Roots[0];
        Engine.World.KeepOverLoads(screen);
        Assert.Null(DriveScript.Play("wait Desk 1"));
        screen.SetActive(false);
        // The scene is still loaded, but its only kept screen is hidden, so the wait runs out
        // after its 1 second.
        Assert.Contains("was not shown", DriveScript.Play("wait Desk 1"));
    }

    /// <summary>
    /// The button "below" lies under "sheet" because of its depth of -1, so a click on it fails.
    /// Only then is the bell clicked as the thing to dismiss, which replaces "Quiet" with a count.
    /// The first script shows the opposite: its click succeeds, so the bell is left alone.
    /// </summary>
    [Theory]
    [InlineData("click below", "covered by")]
    [InlineData("reach below 1", "could not be clicked")]
    public void WhatIsToBeDismissedIsClickedOnlyWhenAClickFails(string step, string problem)
    {
        Assert.Null(DriveScript.Play("wait Desk\ndismiss bell\nclick sheet\nsleep 1\nexpect Quiet"));
        Assert.Contains(problem, DriveScript.Play($"dismiss bell\n{step}"));
        Assert.False(Driver.Shows("Quiet"));
    }

    [Fact]
    public void AScriptGoesOnAfterAGuidesSteps()
    {
        using var errors = new ErrorWatch();
        var script = new DriveScript("wait Desk\nring twice\nclick bell\nexpect 3 rings", errors)
        {
            Guides = new Dictionary<string, Func<string, IEnumerable<string>>> { ["ring"] = _ => ["click bell", "click bell"] },
        };
        // Frame looks at the world as the step before it left it. The clock's limit ends the loop
        // if the script hangs.
        do Engine.World.Step();
        while (!script.Frame() && Clock.SinceStart < 100);
        Assert.True(script.IsDone);
        Assert.Null(script.Error);
    }

    [Theory]
    [InlineData(
        "wait Desk\nexpect Quiet\nclick bell # by name\nexpect 1 rings\nclick Ring\nclick panel/bell\nexpect 3 rings\nexpect not Quiet",
        null
    )]
    [InlineData("wait Desk\n\nwait Lobby 2", "line 3: wait Lobby 2: was not shown within 2 s")]
    [InlineData("wait Desk\nclick below", "covered by")]
    [InlineData("wait Desk\nclick nobody", "is not there")]
    [InlineData("reach bell", null)]
    [InlineData("wait below\nreach below 1", "could not be clicked within 1 s")]
    [InlineData("dance all night", "there is no step 'dance'")]
    [InlineData("wait Desk\nsleep 1\nclick 640,360", "is not there")]
    [InlineData("wait Desk\npress bell\nexpect Quiet\nrelease\nexpect 1 rings", null)]
    [InlineData("wait Desk\npress 640,360\nmove 100,100\nrelease\nexpect Quiet", null)]
    [InlineData("later 3w", "is no time like")]
    [InlineData("error thunder", "the expected error 'thunder' was not logged")]
    public void StepsAndWhatFails(string script, string? error)
    {
        var result = DriveScript.Play(script);
        if (error == null)
            Assert.Null(result);
        else
            Assert.Contains(error, result);
    }

    [Theory]
    [InlineData("wait Desk\nsleep 1", "line 2: sleep 1: an error was logged: thunder")]
    [InlineData("error thunder\nwait Desk\nsleep 1", null)]
    public void ALoggedErrorFailsTheScriptUnlessItIsExpected(string script, string? failure)
    {
        ExpectError("thunder");
        Engine.World.AddWork(
            Stage.FrameEnd,
            () =>
            {
                // Frame 30 falls within the script's sleep of one second, so that is the step
                // blamed for the error.
                if (Clock.Frame == 30)
                    Log.Error("thunder");
            }
        );
        Assert.Equal(failure, DriveScript.Play(script));
    }

    [Fact]
    public void KeysAreHeldForTheirTimeAndTheDateMovesOn()
    {
        var start = Clock.UtcNow;
        var framesHeld = 0;
        Engine.World.AddWork(Stage.FrameEnd, () => framesHeld += Input.Held(Key.W) && Input.Held(Key.D) ? 1 : 0);
        Assert.Null(DriveScript.Play("hold w+d 2\nsleep 1\nlater 8h"));
        // Two seconds at 60 frames each are 120; a frame or two may differ at the ends.
        Assert.InRange(framesHeld, 119, 122);
        // The script itself runs about 3 seconds, far less than the 36 seconds that 0.01 hours
        // allow.
        Assert.InRange((Clock.UtcNow - start).TotalHours, 8, 8.01);
    }
}

/// <summary>
/// Its note attribute fills Note with the label, and the bell's click reaches the private Ring by
/// name, so renaming either breaks the scene text above.
/// </summary>
public class Desk : Component
{
    public Label? Note;
    int rings;

    void Ring() => Note!.Text = $"{++rings} rings";
}
