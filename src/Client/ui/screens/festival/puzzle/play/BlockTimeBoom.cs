/*
 * Takes a bomb from its countdown to its toll on the clock. Make starts CheckBoom, which counts
 * only while the board is running and ends in Explode. That sends out the sparks and then has the
 * board put a normal block in the bomb's place. Each spark finds its own way to the target and
 * calls HitClock when it gets there, so the time is lost on arrival and not at the explosion.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>A block that counts down while the game runs, and then takes seconds off the clock.</summary>
public sealed class BlockTimeBoom : BlockBase
{
    const float WarnsFrom = 3;

    public Label timeLabel;
    public SceneObject boomEffect,
        boomProjectileEffect;

    public override void Make(BlockType type, Vector2 cell, BlockCtrl board)
    {
        base.Make(type, cell, board);
        timeLabel.Text = $"{board.Settings.boomTime}";
        RestartTask(nameof(CheckBoom));
    }

    /// <summary>
    /// The board makes a new block from the normal template and destroys this one, so callers must
    /// not go on using the bomb.
    /// </summary>
    public override void Reset(BlockType type) => blockCtrl.MakeNormalBlock(this, type);

    /// <summary>
    /// The count can't be resumed from where it stopped; only Make starts it, from the full time.
    /// </summary>
    public void LockBoomCount() => StopTask(nameof(CheckBoom));

    IEnumerator CheckBoom()
    {
        // The task wakes every second even when the game isn't running, but then the time stands
        // still. A boomTime of 3 shows 3, 2, 1, 0 and goes off with the 0, three running seconds
        // after the first look.
        for (var time = blockCtrl.Settings.boomTime; ; )
        {
            if (blockCtrl.IsRunning)
            {
                timeLabel.Text = $"{Math.Max(0, time)}";
                timeLabel.Color = time <= WarnsFrom ? Palette.LossLight : Palette.Parchment;
                if (time <= 0)
                    break;
                time--;
            }
            yield return Wait.Seconds(1);
        }
        Explode();
    }

    void Explode()
    {
        blockCtrl.AddEffect(boomEffect, this);
        blockCtrl.PlayBoomSound();
        for (var k = 0; k < blockCtrl.Settings.timeBreakingCount; k++)
            blockCtrl
                .AddEffect(boomProjectileEffect, this)
                .Get<TimeBoomProjectile>()
                ?.Action(blockCtrl.timeBoomProjectileTarget, blockCtrl);
        // Comes last because it destroys this block, whose position the effects above still need.
        Reset(blockCtrl.GetRandomBlockType());
    }
}

/// <summary>A spark of a bomb: it scatters, flies to the clock and takes a second.</summary>
public sealed class TimeBoomProjectile : Component
{
    const float ScatterTime = 0.3f;
    const float ScatterWay = 100;

    public void Action(SceneObject target, BlockCtrl board) => StartTask(ToTarget(target, board));

    IEnumerator ToTarget(SceneObject target, BlockCtrl board)
    {
        var shift = new Vector3(Rng.Float(-ScatterWay, ScatterWay), Rng.Float(-ScatterWay, ScatterWay), 0);
        var scatter = TweenPosition.Begin(Object, ScatterTime, Transform.LocalPosition + shift);
        yield return Wait.Seconds(ScatterTime);
        // Switched off so that the tween can't pull against the flight, which sets the position
        // itself.
        scatter.Enabled = false;
        var speed = Rng.Float(1, 2);
        // The target's position is read in each frame, so the spark still arrives if the target
        // moves.
        while (Vector3.Distance(Transform.Position, target.Transform.Position) > 0.01f)
        {
            Transform.Position = Vectors.Towards(Transform.Position, target.Transform.Position, speed * (float)Clock.Delta);
            yield return null;
        }
        board.HitClock();
        World.Destroy(Object);
    }
}
