/*
 * Messages for two stage features, wave runs and a puzzle, defined as pairs of request and
 * response classes. Each class hands its own Packet value to the Protocol base and, if it has
 * data, overrides Fields to pass its values by ref to a Wire. The ref lets Wire assign a field as
 * well as read it, so one method can describe the layout for both directions. The sequence of
 * calls in Fields is the layout, and both ends must agree on it. Nothing here checks values or
 * acts on them.
 */
namespace Kestrin.Data;

public sealed class StageWaveEndReq() : Protocol(Packet.StageWaveEndReq)
{
    public bool IsClear;
    public string Token = "";
    public List<int> ExMonsterIds = [];

    public override void Fields(Wire wire)
    {
        // IsClear does not gate what follows: Token and ExMonsterIds are passed whether it is true
        // or false, so an uncleared wave has the same shape as a cleared one.
        wire.Bool(ref IsClear);
        wire.Text(ref Token);
        wire.Numbers(ref ExMonsterIds);
    }
}

public sealed class StageWaveEndRes() : Protocol(Packet.StageWaveEndRes)
{
    public bool IsClear;
    public int Multiple,
        SelectedRewardItemId;
    /// <summary>
    /// The empty list means a response with no rewards still gives Wire a real list rather than
    /// null. The other collection fields here start empty for the same reason.
    /// </summary>
    public List<_REWARD_ITEM> Rewards = [];
    public Dictionary<int, int> KilledExMonster = [];

    public override void Fields(Wire wire)
    {
        wire.Bool(ref IsClear);
        wire.Int(ref Multiple);
        wire.Int(ref SelectedRewardItemId);
        wire.List(ref Rewards);
        // Map deals with the int keys itself and needs the lambda only to handle one value. For {
        // 5: 2, 9: 1 } the lambda is applied to 2 and to 1. It is static, so it captures nothing
        // and must use the wire it is given as a parameter, which hides the outer one.
        wire.Map(ref KilledExMonster, static (wire, ref value) => wire.Int(ref value));
    }
}

public sealed class StageWaveGoOrStopReq() : Protocol(Packet.StageWaveGoOrStopReq)
{
    public bool IsContinueNextWave;

    public override void Fields(Wire wire) => wire.Bool(ref IsContinueNextWave);
}

public sealed class StageWaveGoOrStopRes() : Protocol(Packet.StageWaveGoOrStopRes)
{
    public bool IsContinueNextWave;
    public string NewToken = "";
    public List<_REWARD_ITEM> Rewards = [];
    public List<_ACHIEVE_INFO> Achieves = [];
    public int NextWaveLevel;
    public Dictionary<int, int> KilledExMonster = [];

    public override void Fields(Wire wire)
    {
        // The flag is passed first but does not change the layout: the other five values follow
        // for both true and false. When it is false and nothing else was set, NewToken goes as an
        // empty string and NextWaveLevel as 0.
        wire.Bool(ref IsContinueNextWave);
        wire.Text(ref NewToken);
        wire.List(ref Rewards);
        wire.List(ref Achieves);
        wire.Int(ref NextWaveLevel);
        wire.Map(ref KilledExMonster, static (wire, ref value) => wire.Int(ref value));
    }
}

public sealed class StageWaveStartReq() : Protocol(Packet.StageWaveStartReq)
{
    public int nStageId;
    public Dictionary<byte, List<long>> dicTeamUnitNo = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref nStageId);
        // Here a map value is itself a list, so the lambda calls Numbers where the KilledExMonster
        // maps call Int. With { 1: [10, 20], 2: [30] } it handles [10, 20] and then [30]. Changing
        // the value type of the dictionary means changing this call too.
        wire.Map(ref dicTeamUnitNo, static (wire, ref value) => wire.Numbers(ref value));
    }
}

public sealed class StageWaveStartRes() : Protocol(Packet.StageWaveStartRes)
{
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public string szToken = "";
    public _USER_WEALTH_INFO UserWealth = new();
    public int WaveCount;
    public List<int> WaveHistory = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref listAchieveInfo);
        wire.Text(ref szToken);
        wire.Record(ref UserWealth);
        wire.Int(ref WaveCount);
        wire.Numbers(ref WaveHistory);
    }
}

public sealed class StageWaveUpReq() : Protocol(Packet.StageWaveUpReq)
{
    public List<long> listUnitNo = [];

    public override void Fields(Wire wire) => wire.Numbers(ref listUnitNo);
}

public sealed class StageWaveUpRes() : Protocol(Packet.StageWaveUpRes)
{
    public int WaveCount;

    public override void Fields(Wire wire) => wire.Int(ref WaveCount);
}

/// <summary>
/// A request with no data: it adds no fields and leaves Fields to the base class, so the Packet
/// value alone tells it apart. Giving it a field later also needs a Fields override, or the value
/// would not reach Wire.
/// </summary>
public sealed class StageWaveTeamSlotOpenReq() : Protocol(Packet.StageWaveTeamSlotOpenReq);

public sealed class StageWaveTeamSlotOpenRes() : Protocol(Packet.StageWaveTeamSlotOpenRes)
{
    /// <summary>
    /// Held as a byte, so the range is 0 to 255, unlike the int counts such as WaveCount.
    /// </summary>
    public byte OpenSlotCount;
    public _USER_WEALTH_INFO UserWealth = new();

    public override void Fields(Wire wire)
    {
        wire.Byte(ref OpenSlotCount);
        wire.Record(ref UserWealth);
    }
}

public sealed class StageWaveInitReq() : Protocol(Packet.StageWaveInitReq);

public sealed class StageWaveInitRes() : Protocol(Packet.StageWaveInitRes)
{
    public int EntryGold,
        OpenTeamSlotRuby,
        WaveCount;
    public List<long> UseUnitNos = [];
    public byte OpenSlotCount;
    public _WAVE_RANKER_INFO Ranker = new();

    public override void Fields(Wire wire)
    {
        // Three ints in a row: swapping two of these calls still compiles, but puts one value into
        // the field of the other at the far end.
        wire.Int(ref EntryGold);
        wire.Int(ref OpenTeamSlotRuby);
        wire.Int(ref WaveCount);
        wire.Numbers(ref UseUnitNos);
        wire.Byte(ref OpenSlotCount);
        wire.Record(ref Ranker);
    }
}

public sealed class StagePuzzleInitReq() : Protocol(Packet.StagePuzzleInitReq);

public sealed class StagePuzzleInitRes() : Protocol(Packet.StagePuzzleInitRes)
{
    public List<_PUZZLE_PIECE> PuzzlePieceInfo = [];
    public _BASE_ITEM RewardChangeCost = new();
    public _BASE_ITEM PuzzleStartCost = new();
    public List<_PUZZLE_USER> Ranker = [];
    public _PUZZLE_USER Rival = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref PuzzlePieceInfo);
        wire.Record(ref RewardChangeCost);
        wire.Record(ref PuzzleStartCost);
        // Ranker is a list and Rival a single record of the same type, so the first needs List and
        // the second Record.
        wire.List(ref Ranker);
        wire.Record(ref Rival);
    }
}

public sealed class StagePuzzleRewardsChangeReq() : Protocol(Packet.StagePuzzleRewardsChangeReq);

public sealed class StagePuzzleRewardsChangeRes() : Protocol(Packet.StagePuzzleRewardsChangeRes)
{
    public List<_PUZZLE_PIECE> PuzzlePieceInfo = [];
    public _USER_WEALTH_INFO UserWealth = new();
    public List<_ACHIEVE_INFO> UpdatedAchieve = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref PuzzlePieceInfo);
        wire.Record(ref UserWealth);
        wire.List(ref UpdatedAchieve);
    }
}

public sealed class StagePuzzleStartReq() : Protocol(Packet.StagePuzzleStartReq);

public sealed class StagePuzzleStartRes() : Protocol(Packet.StagePuzzleStartRes)
{
    public string Token = "";
    public _USER_WEALTH_INFO UserWealth = new();
    public List<_ACHIEVE_INFO> AchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Text(ref Token);
        wire.Record(ref UserWealth);
        wire.List(ref AchieveInfo);
    }
}

public sealed class StagePuzzleEndReq() : Protocol(Packet.StagePuzzleEndReq)
{
    public string Token = "";
    public List<_BASE_ITEM> RewardsInfo = [];
    /// <summary>
    /// A byte holds at most 255. An unchecked cast of a larger count wraps, so 300 would become 44;
    /// the caller has to limit the count before setting it.
    /// </summary>
    public byte TouchCount;
    public float PlayTime;
    public int MixCount,
        BoomShowCount,
        BoomDeleteCount;

    public override void Fields(Wire wire)
    {
        wire.Text(ref Token);
        wire.List(ref RewardsInfo);
        wire.Byte(ref TouchCount);
        wire.Float(ref PlayTime);
        wire.Int(ref MixCount);
        wire.Int(ref BoomShowCount);
        wire.Int(ref BoomDeleteCount);
    }
}

public sealed class StagePuzzleEndRes() : Protocol(Packet.StagePuzzleEndRes)
{
    public List<_ACHIEVE_INFO> AchieveInfo = [];
    public _PUZZLE_USER MyRank = new();
    public _PUZZLE_USER Rival = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref AchieveInfo);
        wire.Record(ref MyRank);
        wire.Record(ref Rival);
    }
}
