namespace Kestrin.Client;

/// <summary>Picture quality and frame rate as the player chose them.</summary>
public sealed partial class UPlayerSystemData
{
    public enum EQualityLevel { High = 6, Mid = 7, Low = 8 }

    public enum EGameFrameLevel { Frame30, Frame60 }
}
