using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Picture quality and frame rate as the player chose them.</summary>
public sealed class UPlayerSystemData
{
    public enum EQualityLevel
    {
        High = Device.HighQuality,
        Mid = Device.MediumQuality,
        Low = Device.LowQuality,
    }

    public enum EGameFrameLevel
    {
        Frame30,
        Frame60,
    }

    public void ChanageGameFrame() =>
        Device.TargetFrameRate = UClientGameDataUtil.clientData.eGameFrameLevel switch
        {
            EGameFrameLevel.Frame30 => 30,
            EGameFrameLevel.Frame60 => 60,
            _ => Device.TargetFrameRate,
        };

    /// <summary>Also sets the quality's usual frame rate; <see cref="ChanageGameFrame"/> follows with the player's own.</summary>
    public void ChangeGameQuality()
    {
        var level = UClientGameDataUtil.clientData.eQualityLevel;
        if (!Enum.IsDefined(level))
            return;
        Device.QualityLevel = (int)level;
        Device.TargetFrameRate = level == EQualityLevel.Low ? 30 : 60;
    }
}
