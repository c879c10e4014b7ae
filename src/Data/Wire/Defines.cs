namespace Kestrin.Data;

/// <summary>The client version in the head of every request; the app version replaces it at start.</summary>
public static class DEFINE_COMMON
{
    public static short VersionMajor = 1;
    public static short VersionBuild;
    public static short VersionPatch;
}

public static class DEFINE_CHAT_CHANNEL_INFO
{
    public static readonly int channelCount = 100;
    public static readonly int userMax = 500;
}

public static class DEFINE_VARIABLE
{
    /// <summary>An orb option is a maximum-enchant prefix when its id times this is positive.</summary>
    public static readonly int ORB_PREFIX_MAX_ENCHANT = -1;
}
