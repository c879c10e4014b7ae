namespace Kestrin.Client;

/// <summary>Pages of the versus screen.</summary>
public enum EPVPPageType
{
    ContentsHub,
    NormalRankPage,
    TeamSetting,
    SpecilLeagueList,
}

/// <summary>Steps before a guild raid.</summary>
public enum StageReadyType
{
    StageInfo,
    TeamSetting,
    None,
}

/// <summary>Difficulties of the guild raid.</summary>
public enum DIFFICULTY
{
    None = -1,
    Normal,
    Hard,
    Hell,
}

/// <summary>Views of the territory war's field.</summary>
public enum VIEW_TYPE
{
    None,
    Map,
    TileInfo,
    TeamSetting_Attack,
    TeamSetting_Defense,
}
