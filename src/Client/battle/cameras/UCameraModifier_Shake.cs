/*
 * Works out an oscillating offset of position, rotation and field of view, which
 * ALocalPlayerCamera adds to its pose. AddCameraShake appends to activeShakes, so the list runs
 * from oldest to newest, and the camera calls OnUpdateShake in each update once the pose is
 * settled. Each shake clears the offsets in FCameraTransformData before writing its own, so the
 * last one wins. Ended shakes are blanked and kept in unUseShakes for reuse.
 */
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Client.Battle.ALocalCamera;

namespace Kestrin.Client.Battle;

/// <summary>Shakes the camera, in real time. Of several shakes the newest shows; the others run on unseen.</summary>
public class UCameraModifier_Shake : Component
{
    sealed class FCameraShakeInstance
    {
        public UCameraShake? sourceShake;
        public float oscillatorTimeRemaining,
            currentBlendInTime,
            currentBlendOutTime,
            scale;
        public bool isBlendingIn,
            isBlendingOut;

        /// <summary>The phases of the oscillators.</summary>
        public Vector3 locSinOffset,
            rotSinOffset;
        public float fovSinOffset;

        /// <summary>
        /// AddCameraShake sets only some of the fields and relies on the rest being blank, so an
        /// instance must pass through here before it is reused.
        /// </summary>
        public void Reset()
        {
            sourceShake = null;
            oscillatorTimeRemaining = currentBlendInTime = currentBlendOutTime = scale = fovSinOffset = 0;
            isBlendingIn = isBlendingOut = false;
            locSinOffset = rotSinOffset = Vector3.Zero;
        }
    }

    readonly List<FCameraShakeInstance> activeShakes = [];
    readonly Stack<FCameraShakeInstance> unUseShakes = [];

    public void AddCameraShake(UCameraShake? shake, float scale)
    {
        if (shake == null)
            return;
        // A restarted shake keeps its place in the list, so a newer one still hides it.
        if (shake.isSingleInstance)
            foreach (var running in activeShakes)
                if (running.sourceShake == shake)
                {
                    Restart(running, shake, scale);
                    return;
                }
        var instance = unUseShakes.Count > 0 ? unUseShakes.Pop() : new FCameraShakeInstance();
        instance.sourceShake = shake;
        instance.scale = scale;
        activeShakes.Add(instance);
        // Its remaining time is still 0, so the next update removes it.
        if (shake.OscillationDuration == 0)
            return;
        var place = shake.locOscillation;
        var turn = shake.rotOscillation;
        instance.locSinOffset = new Vector3(place.x.FirstPhase(), place.y.FirstPhase(), place.z.FirstPhase());
        instance.rotSinOffset = new Vector3(turn.pitch.FirstPhase(), turn.yaw.FirstPhase(), turn.roll.FirstPhase());
        instance.fovSinOffset = shake.fovOscillation.FirstPhase();
        instance.oscillatorTimeRemaining = shake.OscillationDuration;
        // Without a blend-in it starts at full weight, and AdvanceWeight has no 0 to divide by.
        instance.isBlendingIn = shake.OscillationBlendInTime > 0;
    }

    /// <summary>
    /// The phases are not set anew, so the swing goes on from where it is.
    /// </summary>
    static void Restart(FCameraShakeInstance instance, UCameraShake shake, float scale)
    {
        instance.scale = scale;
        if (shake.OscillationDuration == 0)
            return;
        instance.oscillatorTimeRemaining = shake.OscillationDuration;
        if (!instance.isBlendingOut)
            return;
        instance.isBlendingOut = false;
        instance.currentBlendOutTime = 0;
        instance.isBlendingIn = true;
        instance.currentBlendInTime = shake.OscillationBlendInTime;
    }

    public void OnUpdateShake(FCameraTransformData data)
    {
        foreach (var instance in activeShakes)
            UpdateCameraModifier(instance, (float)Clock.RealDelta, data);
        // Backwards, because RemoveAt moves the later entries down.
        for (var i = activeShakes.Count - 1; i >= 0; i--)
        {
            var instance = activeShakes[i];
            // A shake without strength never counts down, and would hide all earlier ones for ever.
            if (instance is { sourceShake: not null, oscillatorTimeRemaining: > 0, scale: > 0 })
                continue;
            activeShakes.RemoveAt(i);
            instance.Reset();
            unUseShakes.Push(instance);
        }
    }

    static void UpdateCameraModifier(FCameraShakeInstance instance, float seconds, FCameraTransformData data)
    {
        // Cleared ahead of the early returns: the last update of a shake must leave zeros, since
        // nothing here clears them once the list is empty.
        data.shakeOffsetPos = Vector3.Zero;
        data.shakeOffsetRot = Quaternion.Identity;
        data.shakeOffsetFov = 0;
        if (instance.sourceShake is not { } shake || instance.scale <= 0)
            return;
        var strength = instance.scale * AdvanceWeight(instance, shake, seconds);
        if (strength <= 0)
            return;
        var offset = new Vector3(
            CalculateFOscillator(shake.locOscillation.x, ref instance.locSinOffset.X, seconds),
            CalculateFOscillator(shake.locOscillation.y, ref instance.locSinOffset.Y, seconds),
            CalculateFOscillator(shake.locOscillation.z, ref instance.locSinOffset.Z, seconds)
        );
        var angles = new Vector3(
            CalculateFOscillator(shake.rotOscillation.pitch, ref instance.rotSinOffset.X, seconds),
            CalculateFOscillator(shake.rotOscillation.yaw, ref instance.rotSinOffset.Y, seconds),
            CalculateFOscillator(shake.rotOscillation.roll, ref instance.rotSinOffset.Z, seconds)
        );
        // The offset lies along the camera's own axes and is turned into the world's, so
        // data.rotation must be final before this runs.
        data.shakeOffsetPos = Vector3.Transform(offset * strength, data.rotation);
        data.shakeOffsetRot = Angles.Turn(angles * strength);
        data.shakeOffsetFov = strength * CalculateFOscillator(shake.fovOscillation, ref instance.fovSinOffset, seconds);
    }

    /// <summary>Moves the shake's clocks on; its weight from 0 to 1, the lesser of blending in and blending out.</summary>
    static float AdvanceWeight(FCameraShakeInstance instance, UCameraShake shake, float seconds)
    {
        // Held at 0, so that the exact comparison finds the end however long the frame was.
        var left = instance.oscillatorTimeRemaining = MathF.Max(instance.oscillatorTimeRemaining - seconds, 0);
        if (left == 0)
            return 0;
        // With a blend-out of 0.2 and 0.05 left, 0.15 is gone and falling becomes 0.25. A
        // blend-out of 0 never gets in here.
        if (left < shake.OscillationBlendOutTime)
        {
            instance.isBlendingOut = true;
            instance.currentBlendOutTime = shake.OscillationBlendOutTime - left;
        }
        if (instance.isBlendingIn)
        {
            instance.currentBlendInTime += seconds;
            instance.isBlendingIn = instance.currentBlendInTime < shake.OscillationBlendInTime;
        }
        var rising = instance.isBlendingIn ? instance.currentBlendInTime / shake.OscillationBlendInTime : 1;
        var falling = instance.isBlendingOut ? 1 - instance.currentBlendOutTime / shake.OscillationBlendOutTime : 1;
        // Matters when the blends overlap: a shake of 0.3 seconds with 0.2 for each blend peaks
        // halfway at 0.75.
        return MathF.Min(rising, falling);
    }

    static float CalculateFOscillator(FOscillator oscillator, ref float phase, float seconds)
    {
        if (oscillator.amplitude == 0)
            return 0;
        // In radians: a frequency of 6.28 is about one swing a second. From phase 0 with amplitude
        // 0.5, a quarter of a second gives sin(1.57) * 0.5, about 0.5.
        phase += seconds * oscillator.frequency;
        return MathF.Sin(phase) * oscillator.amplitude;
    }
}
