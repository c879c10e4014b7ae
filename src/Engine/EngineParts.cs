namespace Kestrin.Engine;

/// <summary>The parts that take part in every frame, in one list. Within a stage they work in this order.</summary>
static class EngineParts
{
    internal static void Start()
    {
        World.AddWork(Stage.Arrivals, Transfer.Step);
        World.AddWork(Stage.Arrivals, Audio.Step);
        World.AddWork(Stage.Input, Input.Step);
        World.AddWork(Stage.Input, Touches.Step);
        World.AddWork(Stage.Tweens, Motion.StepAll);
        World.AddWork(Stage.Clips, ClipPlayer.StepAll);
        World.AddWork(Stage.Clips, ParticleSystem.StepAll);
        World.AddWork(Stage.Contacts, Navigation.Step);
        World.AddWork(Stage.Contacts, Contacts.Step);
        World.AddWork(Stage.Layout, Layout.Step);
        World.AddWork(Stage.Layout, Panels.Step);
        World.AddWork(Stage.Drawing, Overlay.Step);
        World.AddWork(Stage.Drawing, Drawing.Step);
        World.AddWork(Stage.FrameEnd, Preferences.Step);
        World.AddWork(Stage.FrameEnd, DownloadCache.Step);
        NetworkTime.Start();
    }

    internal static void Stop()
    {
        ClipPlayer.Reset();
        ParticleSystem.Reset();
        Effects.Reset();
        Audio.Reset();
        Input.Reset();
        Touches.Reset();
        Overlay.Reset();
        Motion.ResetAll();
        Navigation.Reset();
        Contacts.Reset();
        Physics.Reset();
        Transfer.Reset();
        NetworkTime.Reset();
        Preferences.Flush();
        DownloadCache.Step();
        Bundle.Reset();
        Resources.Reset();
        SceneFile.Reset();
        Layout.Reset();
        Panels.Reset();
    }
}
