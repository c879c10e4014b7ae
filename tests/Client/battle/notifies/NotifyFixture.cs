using System.Numerics;
using System.Xml.Linq;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>A battle in which only the leader stands, still, and notifies that are written as in an animation set.</summary>
public abstract class NotifyFixture : BattleFixture
{
    protected const int Elite = 2203,
        Boss = 17009;

    /// <summary>An enemy, a metre wide and two high, that notes the hits that reach it.</summary>
    protected sealed class Dummy : APawn
    {
        /// <summary>For each hit, how many were struck with it.</summary>
        public List<int> Hits { get; } = [];

        public override void OnTakeHitted(FHitData inHitData) => Hits.Add(inHitData.hitCount);
    }

    protected static void Begin(int hero = 701)
    {
        Enter(hero);
        HoldStill();
    }

    /// <summary>Seen from the leader's feet.</summary>
    protected static Vector3 At(float right, float ahead, float up = 0) =>
        Leader.ActorPosition + Leader.Transform.DirectionToWorld(new Vector3(right, up, ahead));

    protected static Dummy Place(float right, float ahead)
    {
        var body = new SceneObject("Dummy") { Layer = Leader.Object.Layer };
        body.Add<CapsuleCollider>().Center = Vector3.UnitY;
        var dummy = body.Add<Dummy>();
        dummy.RelationType = ERelationType.PlayerEnemy;
        dummy.ActorPosition = At(right, ahead);
        dummy.ActorScale = Vector3.One;
        return dummy;
    }

    protected static AMonsterPawn Still(int monster = Mossling, float ahead = 3)
    {
        var pawn = Spawn(monster, ahead);
        HoldStill();
        Steps(1);
        return pawn;
    }

    /// <param name="values">Attributes, written with single quotes.</param>
    /// <param name="elements">Vectors and colours.</param>
    protected static UAnimNotify Write(string kind, string values = "", string elements = "")
    {
        var action = XElement.Parse($"<a><list><Notify NotifyType='UNotify_{kind}' {values}>{elements}</Notify></list></a>");
        return UAnimNotifySystem.CreateNotify(AnimSetText.ReadNotifies(action).Single())!;
    }

    /// <summary>The first frame of its window.</summary>
    protected static UAnimNotify Open(UAnimNotify notify, AAnimActor? owner = null)
    {
        notify.Notify(owner ?? Leader);
        notify.NotifyTick(owner ?? Leader, notify.StartFrame, notify.StartFrame);
        return notify;
    }

    protected static void AddTemplate(string name, string components) =>
        Resources.Add(
            new MemorySource(($"templates/{name}.xml", $"<template><object name='{name}'>{components}</object></template>"))
        );

    protected static void AssertNear(Vector3 expected, Vector3 actual, float within = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"Expected {expected}, but it is {actual}");
}
