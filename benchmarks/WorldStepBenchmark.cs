/*
 * Builds a crowded world once and then times single frames of it. Setup fills it with moving and
 * idle objects, tasks, tweens and ten panels of widgets, and remembers the widgets that will
 * change. Step alters those and lets the world run one frame; Viewer stands in for the window, so
 * that the lists to draw are made without a graphics card.
 */
using System.Collections;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kestrin.Engine;

namespace Kestrin.Benchmarks;

/// <summary>
/// One frame of a busy world on one core: 5,000 objects with 10,000 components, 200 tasks, 100 tweens, 1,000 widgets of which 50
/// change. The median has to stay under 0.4 ms, without garbage.
/// </summary>
[MemoryDiagnoser]
public class WorldStepBenchmark
{
    /// <summary>
    /// With the sprites, these are the 50 widgets that change in each frame.
    /// </summary>
    readonly Label[] labels = new Label[25];
    readonly Sprite[] sprites = new Sprite[25];
    /// <summary>
    /// Made beforehand, so that Step creates no strings that would count as garbage.
    /// </summary>
    readonly string[] texts = [.. Enumerable.Range(1000, 100).Select(n => $"{n}")];
    int frame;

    [GlobalSetup]
    public void Setup()
    {
        Graphics.Device = new Viewer();
        World.Start();
        for (var i = 0; i < 5000; i++)
        {
            var o = new SceneObject("object");
            o.Add<Counter>();
            // One in ten moves, 500 in all.
            o.Add<Follower>().Moves = i % 10 == 0;
            // The first 200 objects get a task and the next 100 a tween, so none has both.
            if (i < 200)
                o.Get<Counter>()!.StartTask("Wait");
            if (i >= 200 && i < 300)
                TweenPosition.Begin(o, 1e6f, new Vector3(1e6f, 0, 0));
        }
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = true;
        var atlas = Atlas.Make("atlas", new Picture(64, 64, new byte[64 * 64 * 4]), "box 0 0 32 32 8 8 8 8 32 32\n");
        var root = new SceneObject("root");
        root.Add<UIRoot>();
        for (var i = 0; i < 1000; i++)
        {
            // A new panel for every 100 widgets. The variable then holds the panel, and its Root
            // leads back up for the next one.
            if (i % 100 == 0)
                root = new SceneObject("panel", root.Root);
            var panel = root.GetOrAdd<Panel>();
            var widget = new SceneObject("widget", panel.Object);
            // A grid with a row for each panel: widget 250 lies at x = 50 * 10 - 500 = 0 and y = 2
            // * 60 - 300 = -180.
            widget.Transform.LocalPosition = new Vector3(i % 100 * 10 - 500, i / 100 * 60 - 300, 0);
            if (i % 2 == 0)
            {
                var sprite = widget.Add<Sprite>();
                sprite.Atlas = atlas;
                sprite.SpriteName = "box";
                // Even numbers are sprites, and 0, 40 up to 960 fill the places 0 to 24. The
                // labels do the same with 1, 41 up to 961.
                if (i % 40 == 0)
                    sprites[i / 40] = sprite;
            }
            else
            {
                var label = widget.Add<Label>();
                label.Text = texts[i % 100];
                label.Depth = 1;
                if (i % 40 == 1)
                    labels[i / 40] = label;
            }
        }
        // Enough frames to show each text three times and each width six times before the
        // measuring starts.
        for (var i = 0; i < 300; i++)
            Step();
    }

    [Benchmark]
    public void Step()
    {
        frame++;
        foreach (var label in labels)
            label.Text = texts[frame % texts.Length];
        foreach (var sprite in sprites)
        {
            sprite.Width = 20 + frame % 50;
            // One unit right in odd frames and back in even ones, so the sprites change without
            // drifting away.
            sprite.Transform.LocalPosition += new Vector3(frame % 2 * 2 - 1, 0, 0);
        }
        World.Step();
    }

    sealed class Counter : Component
    {
        int frames;

        public override void OnFrame() => frames++;

        /// <summary>
        /// Started by its name in Setup. It never ends, so each frame has to resume it.
        /// </summary>
        IEnumerator Wait()
        {
            while (true)
                yield return null;
        }
    }

    sealed class Follower : Component
    {
        public bool Moves;

        public override void OnLate()
        {
            if (Moves)
                Transform.LocalPosition += new Vector3(0, 0, 0.01f);
        }
    }

    /// <summary>Takes everything that a window would get, and does nothing with it.</summary>
    sealed class Viewer : IGraphics
    {
        public bool Draws => true;
        public int Items { get; private set; }

        public void BeginFrame() => Items = 0;

        public void Draw(Camera camera, DrawList list) => Items += list.Count;

        public void EndFrame() { }

        public Picture? Capture() => null;
    }
}
