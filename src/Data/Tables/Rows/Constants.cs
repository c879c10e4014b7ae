using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A constant of the client; the ids are the members of <see cref="EClientGameDataID"/>.</summary>
[Holds<EClientGameDataID>]
public sealed class UTable_ClientGameData : CSVData
{
    public float value;

    public int IntValue => (int)MathF.Floor(value);
}

/// <summary>A hero of the developers' teams; the ids are the members of <see cref="EDebugDataID"/>.</summary>
[Holds<EDebugDataID>]
public sealed class UTable_DebugData : CSVData
{
    public int value;
}

/// <summary>A constant of the game that client and server share.</summary>
[Holds<DEFINE_VALUE>]
public sealed class UTable_Define : CSVData
{
    public int value;
}

/// <summary>A constant of the guilds.</summary>
[Holds<GUILD_VALUE>]
public sealed class UTable_Guild : CSVData
{
    public int value;
}

/// <summary>A constant of the festival's puzzle.</summary>
public sealed class UTable_FestivalPuzzleDefine : CSVData
{
    public float defineValue;
}
