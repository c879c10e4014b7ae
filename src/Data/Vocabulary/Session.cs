namespace Kestrin.Data;

/// <summary>Record kinds of a change set.</summary>
public enum eModInfoType
{
    _USER_INFO = 1,
    _ORB_INFO = 2,
    _UNIT_INFO = 3,
    _ITEM_INFO = 4,
    _MAIL_INFO = 5,
    _STAGE_INFO = 6,
    _STAGE_RANK_INFO = 7,
    _SECRET_STAGE_INFO = 8,
    _UNIT_BOOK_INFO = 9,
    _ACHIEVE_INFO = 10,
    _EXACHIEVE_INFO = 11,
    _PACKAGE_INFO = 12,
    _EXPEDITION_CARD = 13,
    _EXPEDITION_CARD_REWARD_PANEL = 14,
    _DYNAMIC_STAGE_CLEAR_INFO = 15,
    _TUTORIAL_CLEAR = 16,
    _UNITBOOK_ACHIEVE_INFO = 17,
    _COSTUME_INFO = 18,
    _STAMINA_INFO = 19,
    _OPERATION_EVENT_GOODS_LIMIT = 20,
    _UNIT_USE_LIMIT = 21,
}

/// <summary>Operating systems.</summary>
public enum eOSType
{
    None,
    OS_ALL,
    OS_ANDROID,
    OS_IOS,
    OS_PC,
}

/// <summary>Server regions.</summary>
public enum eRegion
{
    Default,
    Korea,
    Asia,
    MENA,
    Europe,
    America,
    Japan,
}

/// <summary>Step of the main title scene.</summary>
public enum EMainTitleStep
{
    UpdateCheck,
    PatchComplete,
    Default,
    Max,
}

/// <summary>Server settings by name.</summary>
public enum ESettingType
{
    DEV,
    Stable,
    Update,
    Hotfix,
    Live,
    HV_QA_Update,
    HV_QA_Hotfix,
    HV_Apple_Review,
    HV_Real,
    LQA,
}

/// <summary>SDK zones by name.</summary>
public enum EHalvornZoneType
{
    dev,
    real,
}

/// <summary>Where a bundle is taken from.</summary>
public enum DownloadMethod
{
    CDN,
    StreamAssets,
}

/// <summary>Kind of an asset.</summary>
public enum EGameAssetType
{
    None = -1,
    Shader = 0,
    Texture = 1,
    Material = 2,
    Sound = 3,
    Clip = 4,
    Text = 5,
    Font = 6,
    Template = 7,
    Max = 8,
}

/// <summary>State of the music module.</summary>
public enum EBGMStateType
{
    None,
    FadeIn,
    Playing,
    FadeOut,
    Pause,
    Stop,
}
