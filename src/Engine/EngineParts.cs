namespace Kestrin.Engine;

/// <summary>The parts that take part in every frame, in one list. Within a stage they work in this order.</summary>
static class EngineParts
{
    internal static void Start()
    {
        World.AddWork(Stage.Arrivals, Transfer.Step);
        World.AddWork(Stage.Arrivals, Audio.Step);
        World.AddWork(Stage.Input, Input.Step);
        World.AddWork(Stage.Input, Touches.Step); // of what the input has told
        World.AddWork(Stage.Tweens, Motion.StepAll);
        World.AddWork(Stage.Clips, ClipPlayer.StepAll);
        World.AddWork(Stage.Clips, ParticleSystem.StepAll); // from where the clips have moved them
        World.AddWork(Stage.Contacts, Navigation.Step);
        World.AddWork(Stage.Contacts, Contacts.Step); // of those who have just walked
        World.AddWork(Stage.Layout, Layout.Step);
        World.AddWork(Stage.Layout, Panels.Step); // with widgets in their new places
        World.AddWork(Stage.Drawing, Overlay.Step);
        World.AddWork(Stage.Drawing, Drawing.Step); // draws the overlay, too
        World.AddWork(Stage.FrameEnd, Preferences.Step);
        World.AddWork(Stage.FrameEnd, DownloadCache.Step);
        NetworkTime.Start();
    }

    /// <summary>Forgets what would outlive the world. Components leave the lists of their parts by themselves, as they end before this.</summary>
    internal static void Stop()
    {
        Audio.Reset();
        Input.Reset();
        Touches.Reset();
        Overlay.Reset();
        Transfer.Reset();
        NetworkTime.Reset();
        Preferences.Flush();
        DownloadCache.Step();
        Bundle.Reset();
        Resources.Reset();
        SceneFile.Reset();
    }
}
