/*
 * Checks that the options window applies picture quality and frame rate at once and after a
 * restart, and that a held volume button follows time, not frames. Both tests enter through the
 * lobby and must close its week and month windows first. CleanUp resets the static Device
 * settings, which would otherwise carry over into later tests.
 */
using Kestrin.Client;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class GamePlayOptionTests : ScreenTest
{
    const string OpenOptions = "click optionBtn\nwait btn_Confirm\nclick gamePlay\nsleep 0.2\n";

    static (int Quality, int Frames) Picture
    {
        get => (Device.QualityLevel, Device.TargetFrameRate);
        set => (Device.QualityLevel, Device.TargetFrameRate) = value;
    }

    protected override void CleanUp()
    {
        Picture = (Device.HighQuality, 60);
        base.CleanUp();
    }

    [Theory]
    [InlineData("click low", Device.LowQuality, 30)]
    [InlineData("click low\nclick frames60", Device.LowQuality, 60)]
    [InlineData("click frames30\nclick low\nclick high", Device.HighQuality, 60)]
    public void WhatTheRowsShowHoldsAtOnceAndAfterARestart(string choices, int quality, int frames)
    {
        Open("Lobby");
        Play("wait weekWindow\nkey escape\nwait monthWindow\nkey escape\nsleep 1");
        Play($"{OpenOptions}{choices}\nclick btn_Confirm\nsleep 0.2");
        Assert.Equal((quality, frames), Picture);

        // Wipes both settings, so the second comparison passes only if the restart brings the
        // saved choice back.
        Picture = default;
        Restart("Lobby");
        Assert.Equal((quality, frames), Picture);
        Play($"sleep 1\n{OpenOptions}");
        Assert.True(Driver.Find($"frames{frames}")!.Get<Toggle>()!.Value);
    }

    [Fact]
    public void AVolumeMovesAsFastWithHalfTheFrames()
    {
        Open("Lobby");
        Play($"wait weekWindow\nkey escape\nwait monthWindow\nkey escape\nsleep 1\n{OpenOptions}");
        var down = Driver.Find("music")!.AllBelow<HoldButton>().First();
        down.OnPress(true);
        // Twelve steps of 1/30 s last 0.4 s, as long as 24 steps at 60 frames. The volume should
        // fall by 24 * 0.02 = 0.48, to about 0.52.
        for (var i = 0; i < 12; i++)
            World.Step(1 / 30.0);
        down.OnPress(false);
        Assert.Equal(1 - 24 * 0.02f, UClientGameDataUtil.clientData.bgmVolume, 0.05);
    }
}
