/*
 * Builds an actor from actions that the test lists itself. Add collects them in one set; Start
 * writes that set to bytes, offers it as a resource under the name that the player asks for, and
 * creates the actor with its clips; Step then moves the world on by whole frames. Start takes the
 * set as it is at that moment, so an action must be added before it to reach the actor.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>An actor with actions of its own, in a world that steps from frame to frame of them.</summary>
public abstract class ActionFixture : WorldTest
{
    /// <summary>
    /// Hides the inherited constant: a step here is one frame of an action, at 30 a second.
    /// </summary>
    protected new const double Frame = 1 / 30.0;

    static readonly UGameTableManager tables = new(new TableFolder(Checkout.Path("content/tables")));

    readonly AnimSetData set = new() { count = 1 };

    sealed class Files : Dictionary<string, byte[]>, IResourceSource
    {
        public IReadOnlyCollection<string> Paths => Keys;

        public byte[] Read(string path) => this[path];
    }

    protected ActionFixture()
    {
        tables.LoadFullCSV();
        UGameTableManager.Instance = tables;
        // Both keep their state in statics, so they are emptied before Start offers this test's
        // set under the same name as the last one's.
        UAnimNotifySystem.Reset();
        URootMotionSystem.Reset();
    }

    /// <summary>An action over a clip of its own name; without a clip when its length is 0.</summary>
    protected AnimSetSequenceData Add(string name, string next, float blend, int frames, params AnimSetNotifyData[] notifies)
    {
        var action = new AnimSetSequenceData
        {
            name = name,
            linkAnimName = name,
            nextActionName = next,
            blendTime = blend,
            frameLength = frames,
            startHittable = true,
            startActionState = (int)EStateType.State_Skill,
            notifyList = [.. notifies],
        };
        set.sequenceDataList.Add(action);
        return action;
    }

    protected T Start<T>(byte[]? rootMotion = null, bool withClips = true, bool preloads = false)
        where T : AAnimActor, new()
    {
        // The name in this path must agree with actionXML below, and "way" is loaded without its
        // ending.
        Resources.Add(new Files { ["animset/unit_701_Bin.bytes"] = AnimSetFile.Write(set), ["way.bytes"] = rootMotion ?? [] });
        var o = new SceneObject("Actor");
        _ = new SceneObject("Bip001", o);
        var player = o.Add<UAnimComponent>();
        player.actionXML = "unit_701";
        player.isNeedPreloadAsset = preloads;
        player.rootMotionMeta = rootMotion == null ? null : Resources.Load<TextAsset>("way");
        // An action of 15 frames gets a clip of 0.5 seconds.
        if (withClips)
            o.Add<ClipPlayer>().Clips =
            [
                .. set.sequenceDataList.Select(action => new Clip { Name = action.name, Length = action.frameLength / 30f }),
            ];
        var actor = o.Add<T>();
        o.Send("PreStart");
        o.Send("PreStart_InitializeCSV");
        return actor;
    }

    protected static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            World.Step(Frame);
    }
}
