/*
 * Shows long lists of text to developers over the whole screen and offers the buttons that open
 * them. LogViewer owns scrolling, selection and drawing; a derived list refills Lines in its
 * Refresh and calls the base last, which fits the selection and first row to the new count. Each
 * frame turns dragging into a scroll position and that into startIndex, from which OnOverlay lays
 * out one screenful. The lists register themselves in UDebuggingGUI when they start, and its
 * buttons refresh a list before showing it.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Simulator;

/// <summary>A list for developers over the whole screen. It outlasts scenes, and only the lines in sight are laid out.</summary>
public abstract class LogViewer : Component
{
    const int BarHeight = 50;

    public bool isShowLog;

    readonly OverlayStyle backStyle = new(),
        barStyle =
            new()
            {
                Alignment = Pivot.Center,
                Margin = 1,
                Padding = 4,
            },
        evenLogStyle = new() { WordWrap = true },
        oddLogStyle = new() { WordWrap = true },
        selectedLogStyle = new() { WordWrap = true };

    /// <summary>
    /// startPos is where the pointer was when the button last went down.
    /// </summary>
    Vector2 scrollPosition,
        startPos;
    /// <summary>
    /// The drag of the frame before, so that each frame scrolls by the difference alone.
    /// </summary>
    float oldDrag;
    /// <summary>
    /// A selectedIndex of -1 means that no line is chosen.
    /// </summary>
    int selectedIndex = -1,
        startIndex;

    protected List<string> Lines { get; } = [];
    protected abstract string Heading { get; }

    /// <summary>
    /// Grows with the screen but stays between 35 and 350: at twice the design height a line is 70
    /// high.
    /// </summary>
    public static int text_height => (int)(35 * Math.Clamp((float)Graphics.Height / Graphics.DesignHeight, 1, 10));

    /// <summary>One of the pictures that the list is made of. They are stretched, whatever size is asked for.</summary>
    public static Picture? getImage(string path, int width, int height) => Resources.Load<Picture>($"textures/pictures/{path}");

    /// <summary>Reads the lines anew.</summary>
    public virtual void Refresh()
    {
        // A shorter list moves the choice to its last line; an empty one gives -1, which is no
        // choice.
        selectedIndex = Math.Min(selectedIndex, Lines.Count - 1);
        calculateStartIndex();
    }

    /// <summary>Lines have come in above: the chosen one and those that are being read stay where they are.</summary>
    protected void MakeRoom(int lines)
    {
        if (selectedIndex >= 0)
            selectedIndex = selectedIndex + lines < Lines.Count ? selectedIndex + lines : -1;
        // At the very top the list stays there, so new lines come into view. Further down, 2 new
        // lines of height 35 push the position by 70.
        if (scrollPosition.Y > 0)
            scrollPosition.Y += lines * text_height;
    }

    public override void OnStarted()
    {
        World.KeepOverLoads(Object);
        backStyle.Background = evenLogStyle.Background = getImage("even_log", 8, 8);
        oddLogStyle.Background = getImage("odd_log", 8, 8);
        selectedLogStyle.Background = getImage("selected", 8, 8);
        barStyle.Background = getImage("bar", 8, 8);
        barStyle.PressedBackground = getImage("button_active", 8, 8);
    }

    public override void OnFrame()
    {
        // Has to come before getDrag: in the frame of a press the drag then starts at 0 instead of
        // being measured from the previous press.
        setStartPos();
        var drag = getDrag();
        // On release the drag drops to 0, and without this test the list would jump back. Drags of
        // 40 and then 60 scroll by 40 and 20, and the release by nothing.
        if (isShowLog && drag != 0)
            scrollPosition.Y += drag - oldDrag;
        // Kept up while the list is hidden too, so opening it in the middle of a drag causes no
        // jump.
        oldDrag = drag;
        calculateStartIndex();
    }

    public void calculateStartIndex() => startIndex = Math.Clamp((int)(scrollPosition.Y / text_height), 0, Lines.Count);

    public void setStartPos()
    {
        if (Input.ButtonDown())
            startPos = Input.Pointer;
    }

    public float getDrag() => Input.ButtonHeld() ? Input.Pointer.Y - startPos.Y : 0;

    public override void OnOverlay()
    {
        if (!isShowLog)
            return;
        evenLogStyle.FontSize = oddLogStyle.FontSize = selectedLogStyle.FontSize = text_height / 2;
        Overlay.BeginArea(new ScreenRect(0, 0, Graphics.Width, Graphics.Height), backStyle);
        Overlay.BeginRow(barStyle);
        Overlay.FlexibleSpace();
        Overlay.Label($"{Heading}{Lines.Count}", barStyle, height: BarHeight);
        if (Overlay.Button("Refresh", barStyle, height: BarHeight))
            Refresh();
        // The rest of this pass is still drawn, so each Begin call gets its End.
        if (Overlay.Button("  Hide  ", barStyle, height: BarHeight))
            isShowLog = false;
        Overlay.EndRow();

        scrollPosition = Overlay.BeginScroll(scrollPosition);
        // As many lines as fit the full height, fewer near the end of the list.
        var end = Math.Min(Lines.Count, startIndex + Graphics.Height / text_height);
        // The gaps above and below stand in for the lines left out, so the scroll range matches
        // the whole list. For 1000 lines of 35 with 100 to 129 shown, they are 3500 and 30450
        // high.
        Overlay.Space(startIndex * text_height);
        for (var i = startIndex; i < end; i++)
            if (i == selectedIndex)
                Overlay.Label(Lines[i], selectedLogStyle, height: text_height);
            else if (Overlay.Button(Lines[i], i % 2 == 0 ? evenLogStyle : oddLogStyle, height: text_height))
                selectedIndex = i;
        Overlay.Space((Lines.Count - end) * text_height);
        Overlay.EndScroll();
        Overlay.EndArea();
    }
}

/// <summary>Lists the loaded bundles.</summary>
public sealed class AssetbundleLog : LogViewer
{
    protected override string Heading => "Loaded AssetBundle Count : ";

    public override void OnStarted()
    {
        base.OnStarted();
        UDebuggingGUI.assetBundleLog = this;
    }

    public override void Refresh()
    {
        Lines.Clear();
        Lines.AddRange(
            UAssetBundleManager.LoadedNames.Where(name => UAssetBundleManager.GetLoadedAssetBundle(name, out _) != null)
        );
        base.Refresh();
    }
}

/// <summary>Lists what the game has logged, the newest line first.</summary>
public sealed class InGameLogs : LogViewer
{
    /// <summary>Any thread may log.</summary>
    int newLines;

    protected override string Heading => "Log Count : ";

    public override void OnStarted()
    {
        base.OnStarted();
        UDebuggingGUI.inGameLog = this;
        // Paired with the removal in OnDestroyed, without which the event would go on calling a
        // destroyed list.
        Log.Written += OnWritten;
    }

    void OnWritten(LogLine line) => Interlocked.Increment(ref newLines);

    public override void OnFrame()
    {
        // A hidden list just lets the count grow; the button that opens it refreshes it.
        if (isShowLog && newLines > 0)
            Refresh();
        base.OnFrame();
    }

    public override void Refresh()
    {
        // Reads and clears the count in one step, so a line logged meanwhile by another thread is
        // not lost from it.
        var added = Interlocked.Exchange(ref newLines, 0);
        Lines.Clear();
        Lines.AddRange(Log.Lines.Reverse().Select(line => $"{line.Level}: {line.Text}"));
        // Comes after the refill, because it compares with the new count, and before the base,
        // which derives the first row from the shifted position.
        MakeRoom(added);
        base.Refresh();
    }

    public override void OnDestroyed() => Log.Written -= OnWritten;
}

/// <summary>The buttons that open the developers' lists, while none covers the screen.</summary>
public sealed class UDebuggingGUI : Component
{
    const int debugButtonW = 100,
        debugButtonH = 24,
        debugButtonCapH = 6;

    public ScreenRect inGameLogRect = new(500, 100, debugButtonW, debugButtonH),
        assetBundleLogRect = new(500, 100 + debugButtonH + debugButtonCapH, debugButtonW, debugButtonH);

    public static InGameLogs? inGameLog { get; set; }
    public static AssetbundleLog? assetBundleLog { get; set; }
    public static bool IsShowInGameLog => inGameLog.Alive() is { isShowLog: true };
    public static bool IsShowAssetBundleLog => assetBundleLog.Alive() is { isShowLog: true };

    /// <summary>Other panels would shine through the list.</summary>
    public static bool IsScreenCovered => IsShowInGameLog || IsShowAssetBundleLog;

    public override void OnOverlay()
    {
        if (IsScreenCovered)
            return;
        Open(inGameLog, inGameLogRect, "Log");
        Open(assetBundleLog, assetBundleLogRect, "Bundles");

        static void Open(LogViewer? list, ScreenRect place, string text)
        {
            // A list that has not started or has been destroyed gets no button.
            if (list.Alive() is not { } found || !Overlay.Button(place, text))
                return;
            found.Refresh();
            found.isShowLog = true;
        }
    }
}

/// <summary>Fills the log for a trial of its list, a line in each frame.</summary>
public sealed class TestInGameLogs : Component
{
    public int logTestCount = 1000,
        currentLogTestCount;

    public override void OnFrame()
    {
        if (currentLogTestCount < logTestCount)
            Log.Info($"Line {++currentLogTestCount} of {logTestCount}");
    }
}
