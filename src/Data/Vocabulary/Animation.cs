namespace Kestrin.Data;

/// <summary>Phase of a camera animation.</summary>
public enum ECameraAnimState
{
    BlendIn,
    CameraAnim,
    CameraDelay,
    BlendOut,
    Finished,
}

/// <summary>Start offset of a camera oscillator.</summary>
public enum EInitOscillatorOffset
{
    EOO_OffsetRandom,
    EOO_OffsetZero,
}

/// <summary>What ends the animation phase of a camera animation.</summary>
public enum ECameraAnimFinish
{
    Duration,
    CamAnimation,
}

/// <summary>What happens when a voice line meets a playing one.</summary>
public enum VoicePlayType
{
    Keep,
    Change,
    AllPlay,
}
