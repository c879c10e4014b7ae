using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Picture quality and frame rate as the player chose them.</summary>
public sealed class UPlayerSystemData
{
    public enum EQualityLevel
    {
        High = 6,
        Mid = 7,
        Low = 8,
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

    /// <summary>Low quality also halves the frame rate, until that is chosen anew.</summary>
    public void ChangeGameQuality()
    {
        var level = UClientGameDataUtil.clientData.eQualityLevel;
        if (!Enum.IsDefined(level))
            return;
        Device.QualityLevel = (int)level;
        Device.TargetFrameRate = level == EQualityLevel.Low ? 30 : 60;
    }
}
