namespace Kestrin.Data;

/// <summary>Languages of the publisher SDK; names are stored in settings and used in paths.</summary>
public enum Language
{
    None = 0,
    Korean = 1,
    Japanese = 2,
    English = 3,
    Thai = 4,
    SimplifiedChinese = 5,
    TraditionalChinese = 6,
    Turkish = 7,
    Arabic = 8,
    French = 9,
    Italian = 10,
    German = 11,
    Spanish = 12,
    Portuguese = 13,
    Indonesian = 14,
    Russian = 15,
    Dutch = 16,
    Vietnamese = 17,
}

/// <summary>Sign-in channels of the publisher SDK.</summary>
public enum HalvornChannelType
{
    Guest = -1,
    EveryHalvorn = 0,
    Facebook = 1,
    Kakao = 2,
    GooglePlus = 5,
    AppleGameCenter = 6,
    Naver = 7,
    QQ = 9,
    WeChat = 10,
    CO = 11,
    Twitter = 12,
}

/// <summary>What to do with an already connected channel.</summary>
public enum ChannelConnectOptionType
{
    Cancel,
    UpdateChannelConnection,
    LoadChannelConnection,
    CreateChannelConnection,
}

/// <summary>Cipher of the SDK.</summary>
public enum CipherType
{
    RC4_40,
    AES_128_CBC,
}

/// <summary>Ids of local notifications.</summary>
public enum NotificationID
{
    Notice = 1,
    LocalePush = 2,
}

/// <summary>Push consent.</summary>
public enum AllowPushNotification
{
    None,
    On,
    Off,
}

/// <summary>State of an SDK view.</summary>
public enum UIViewState
{
    OPENED,
    CLOSED,
    FAILED,
    REWARDED,
}

/// <summary>Full-screen mode of SDK views.</summary>
public enum ImmersiveMode
{
    None,
    Use,
    NotUse,
}

/// <summary>Sign-in state of the platform's game service.</summary>
public enum GameCenterAuthStatus
{
    Signed,
    Changed,
    Logout,
}
