using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Simulator;

/// <summary>Shows the frame rate in a corner.</summary>
public sealed class AProjectFPS : Component
{
    public float updateInterval = 0.4f;

    readonly OverlayStyle guiStyle = new() { FontSize = 34 };
    float accum,
        timeleft;
    int frames;

    /// <summary>The mean of the frames' rates over the last interval.</summary>
    public float showFPS { get; private set; }

    public override void OnStarted() => timeleft = updateInterval;

    public override void OnFrame()
    {
        var seconds = (float)Clock.RealDelta;
        if (seconds <= 0)
        {
            showFPS = 0;
            return;
        }
        timeleft -= seconds;
        frames++;
        accum += 1 / seconds;
        if (timeleft > 0)
            return;
        showFPS = accum / frames;
        guiStyle.TextColor = showFPS switch
        {
            < 10 => new Color(1, 0, 0),
            < 30 => new Color(1, 235 / 255f, 4 / 255f),
            _ => new Color(0, 1, 0),
        };
        accum = frames = 0;
        timeleft = updateInterval;
    }

    public override void OnOverlay() =>
        Overlay.Label(new ScreenRect(0.8f * Graphics.Width, 3, 200, 80), $"{showFPS:F2} FPS", guiStyle);
}

/// <summary>Lists the loaded bundles over the whole screen. Only the lines in sight are laid out.</summary>
public sealed class AssetbundleLog : Component
{
    const int BarHeight = 50;

    public bool isShowLog;

    readonly List<string> loadedAssetbundles = [];
    Vector2 scrollPosition,
        startPos;
    float oldDrag;
    int selectedIndex = -1,
        startIndex;

    public static int text_height => 35 * Math.Clamp(Graphics.Height / Graphics.DesignHeight, 1, 10);

    public override void OnStarted() => World.KeepOverLoads(Object);

    public override void OnFrame()
    {
        setStartPos();
        var drag = getDrag();
        if (isShowLog && drag != 0)
            scrollPosition.Y += drag - oldDrag;
        oldDrag = drag;
        calculateStartIndex();
    }

    public void calculateStartIndex() =>
        startIndex = Math.Clamp((int)(scrollPosition.Y / text_height), 0, loadedAssetbundles.Count);

    public void setStartPos()
    {
        if (Input.ButtonDown())
            startPos = Input.Pointer;
    }

    public float getDrag() => Input.ButtonHeld() ? Input.Pointer.Y - startPos.Y : 0;

    public void Refresh()
    {
        loadedAssetbundles.Clear();
        loadedAssetbundles.AddRange(
            UAssetBundleManager.LoadedNames.Where(name => UAssetBundleManager.GetLoadedAssetBundle(name, out _) != null)
        );
        selectedIndex = Math.Min(selectedIndex, loadedAssetbundles.Count - 1);
        calculateStartIndex();
    }

    public override void OnOverlay()
    {
        if (!isShowLog)
            return;
        Overlay.BeginArea(new ScreenRect(0, 0, Graphics.Width, Graphics.Height), new OverlayStyle { Fill = Palette.Night });
        Overlay.BeginRow(Overlay.Style("Box"));
        Overlay.FlexibleSpace();
        Overlay.Label($"Loaded AssetBundle Count : {loadedAssetbundles.Count}");
        if (Overlay.Button("Refresh", height: BarHeight))
            Refresh();
        if (Overlay.Button("  Hide  ", height: BarHeight))
            isShowLog = false;
        Overlay.EndRow();

        scrollPosition = Overlay.BeginScroll(scrollPosition);
        var end = Math.Min(loadedAssetbundles.Count, startIndex + Graphics.Height / text_height);
        Overlay.Space(startIndex * text_height);
        for (var i = startIndex; i < end; i++)
            if (Overlay.Button(loadedAssetbundles[i], LineStyle(i), height: text_height))
                selectedIndex = i;
        Overlay.Space((loadedAssetbundles.Count - end) * text_height);
        Overlay.EndScroll();
        Overlay.EndArea();
    }

    OverlayStyle LineStyle(int line) =>
        new()
        {
            FontSize = text_height / 2,
            WordWrap = true,
            Alignment = Pivot.Left,
            Fill =
                line == selectedIndex ? Palette.Secondary
                : line % 2 == 0 ? Palette.Night
                : Palette.Panel,
        };
}

/// <summary>Tells whether a developer's viewer covers the screen.</summary>
public sealed class UDebuggingGUI : Component
{
    public static AssetbundleLog? assetBundleLog { get; set; }
    public static bool IsShowAssetBundleLog => assetBundleLog.Alive() is { isShowLog: true };
}

/// <summary>Room for a party's values, for a developer who wants to watch them.</summary>
public sealed class UDebuggingInGameStat : Component
{
    public sealed class Hero
    {
        public float strength,
            defence,
            criDmgRate;
        public int criChance,
            maxHP;
    }

    public Hero[] heroes = [];
    public int unionMaxHP;
    public float unionSumDefence,
        unionAVEDefence;
}

/// <summary>How many lines a trial of the log writes, and has written.</summary>
public sealed class TestInGameLogs : Component
{
    public int logTestCount = 1000,
        currentLogTestCount;
}

/// <summary>Begins the game as usual from a developer's scene.</summary>
public sealed class DebugFirst : Component
{
    public void OnStartButtonClick() => World.Load("Logo");
}
