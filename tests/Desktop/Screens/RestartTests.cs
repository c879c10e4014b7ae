using Kestrin.Client;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Client.UPlayerSystemData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>The game ends at once, wherever the player is, and begins again with what it had kept until then.</summary>
public sealed class RestartTests : ScreenTest
{
    /// <summary>As when the process is killed: nothing is told, and nothing more is written.</summary>
    static void Kill()
    {
        var (data, cache) = (Storage.Data, Storage.Cache);
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        World.Quit();
        Storage.Use(data, cache);
    }

    [Fact]
    public void WhatWasChosenInABattleIsKept()
    {
        HeadStart.CreateAccount(Server.Game, Name, 20051);
        SignIn.Run(Name, new StageRun(10011, playsAlone: false).Enter);
        Play("wait buttonAuto\nsleep 3\nclick gameSpeedButton\nclick buttonAuto\nsleep 0.1");
        var settings = UClientGameDataUtil.clientData;
        Assert.Equal(EBattleGameSpeedType.Mode1, settings.battleGameSpeedType);
        var auto = settings.battleGameAutoType;
        Assert.NotEqual(new FClientSaveData().battleGameAutoType, auto);

        Kill();
        Restart("Lobby");
        settings = UClientGameDataUtil.clientData;
        Assert.Equal((EBattleGameSpeedType.Mode1, auto), (settings.battleGameSpeedType, settings.battleGameAutoType));
    }

    [Fact]
    public void OptionsAreKeptWhenTheGameIsClosedOverThem()
    {
        Open("Lobby");
        Play("wait weekWindow\nkey escape\nwait monthWindow\nkey escape\nsleep 1");
        Play("click optionBtn\nwait btn_Confirm\nclick gamePlay\nclick low\nsleep 0.1");
        Restart("Lobby");
        Assert.Equal(EQualityLevel.Low, UClientGameDataUtil.clientData.eQualityLevel);
    }
}
