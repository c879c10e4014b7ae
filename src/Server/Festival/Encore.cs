using Kestrin.Data;
using InitType = Kestrin.Data.UTable_GoAndStopReward.InitType;

namespace Kestrin.Server;

/// <summary>An account's run of the festival's waves: wave after wave, until the player takes the rewards or loses.</summary>
[Stored("Encore")]
public sealed class Encore
{
    const int JackpotPercent = 5;

    /// <summary>Percent. Everything above 1 counts as a jackpot, which adds to the next wave's reward.</summary>
    const int Jackpot = 200;
    const int NoJackpot = 1;

    /// <summary>Highest wave ever cleared.</summary>
    public int Best { get; set; }
    public int OpenTeams { get; set; } = 1;

    public string Token { get; set; } = "";
    public int Wave { get; set; }
    public DateTime WaveStarted { get; set; }

    /// <summary>Strength of each wave of the run, as rows of the balance table; the last one is the running wave's.</summary>
    public List<int> Levels { get; set; } = [];

    /// <summary>The wave is cleared and the player has to choose: go on, or stop.</summary>
    public bool IsChoosing { get; set; }
    public int Multiple { get; set; } = NoJackpot;

    public Dictionary<int, int> Rewards { get; set; } = [];

    /// <summary>Bonus monsters of the run, by row of their loot.</summary>
    public Dictionary<int, int> BonusMonsters { get; set; } = [];

    /// <summary>Heroes who have raised the wave at which the next run begins.</summary>
    public List<long> Raisers { get; set; } = [];
    public int FirstWave { get; set; } = 1;

    public void Begin(Call call)
    {
        Wave = FirstWave;
        IsChoosing = false;
        Multiple = NoJackpot;
        Levels.Clear();
        Rewards.Clear();
        BonusMonsters.Clear();
        NextLevel(call);
    }

    public bool IsLast(Call call) => Wave >= call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.WAVE_LAST);

    /// <summary>Adds the wave's reward: coins and gold always, and one of the others now and then. Gives what rose most.</summary>
    public int Clear(Call call, List<int> bonusMonsters)
    {
        IsChoosing = true;
        Best = Math.Max(Best, Wave);
        var record = call.Store.World.Get<EncoreRecord>();
        if (Wave > record.Wave)
        {
            record.Wave = Wave;
            record.UserNo = call.Account.No;
        }
        var percent = call.Tables.GetGoAndStopBattleLevel(Levels[^1])!.reward_percent + (Multiple > NoJackpot ? Multiple : 0);
        Multiple = call.Chance(JackpotPercent / 100.0) ? Jackpot : NoJackpot;
        BonusMonsters = bonusMonsters
            .Where(loot => call.Tables.GetMonsterDropTable(loot) is not null)
            .CountBy(loot => loot)
            .Select(killed => (Loot: killed.Key, Count: Math.Min(killed.Value, MostKills(call, killed.Key))))
            .Where(killed => killed.Count > 0)
            .ToDictionary();

        var rows = call.Tables.GetGoAndStopRewardTableList();
        foreach (var row in rows.FindAll(row => row.Frequency == InitType.EveryWave))
            Add(call, row, percent);
        var rare = rows.FindAll(row => row.Frequency == InitType.Rare);
        var chosen = call.Chance(1.0 / 3)
            ? rare[call.Random.Next(rare.Count)]
            : rows.Find(row => row.Frequency == InitType.EveryWave && row.item_id != Items.FestivalCoin)!;
        if (chosen.Frequency == InitType.Rare)
            Add(call, chosen, 100);
        return chosen.item_id;
    }

    public void GoOn(Call call)
    {
        IsChoosing = false;
        Wave = Wave + 1;
        NextLevel(call);
    }

    /// <summary>What the run has brought, bonus monsters included, goes to the mailbox.</summary>
    public void TakeHome(Call call)
    {
        foreach (var (row, killed) in BonusMonsters)
        {
            var loot = call.Tables.GetMonsterDropTable(row)!;
            var item = loot.type switch
            {
                UGameDefine.EDropItemEfficacyType.GOLD => Items.Gold,
                UGameDefine.EDropItemEfficacyType.RUBY => Items.Ruby,
                _ => 0,
            };
            if (item != 0)
                Rewards[item] = Rewards.GetValueOrDefault(item) + killed * loot.count;
        }
        foreach (var (item, count) in Rewards)
            call.Post.Send(call.Account, eMailRecv.STAGE_WAVE_REWARD, eTableType.ITEM, item, count);
        End();
    }

    /// <summary>
    /// Ends a run that the player left by closing the game. The rewards of a cleared wave are taken home, as when nobody answers
    /// the question whether to play on; who left a fight has lost it.
    /// </summary>
    public void Settle(Call call)
    {
        if (IsChoosing)
            TakeHome(call);
        else if (Token != "")
            Lose(call);
    }

    /// <summary>Ends a lost run: only the coins are kept.</summary>
    public void Lose(Call call)
    {
        foreach (var item in Rewards.Keys.Where(item => item != Items.FestivalCoin).ToList())
            Rewards.Remove(item);
        BonusMonsters.Clear();
        TakeHome(call);
    }

    public List<_REWARD_ITEM> ShowRewards() =>
        [
            .. Rewards.Select(reward => new _REWARD_ITEM
            {
                TableType = eTableType.ITEM,
                ItemID = reward.Key,
                ItemQty = reward.Value,
            }),
        ];

    /// <summary>The kills of the earlier waves, and all that this one can add.</summary>
    int MostKills(Call call, int loot) => BonusMonsters.GetValueOrDefault(loot) + WaveLoot.MostIn(call.Tables, Wave, loot);

    void End()
    {
        Token = "";
        IsChoosing = false;
        Rewards.Clear();
        BonusMonsters.Clear();
    }

    void Add(Call call, UTable_GoAndStopReward row, int percent)
    {
        var amount = call.Random.Next((int)row.min_value, (int)row.max_value + 1) * percent / 100;
        Rewards[row.item_id] = Rewards.GetValueOrDefault(row.item_id) + Math.Max(1, amount);
    }

    void NextLevel(Call call)
    {
        var open = call.Tables.GetGoAndStopBattleLevelList().FindAll(level => level.prob_over_wave <= Wave);
        Levels.Add(call.Draw(open, level => level.probability)!.id);
        WaveStarted = call.Now;
    }
}

/// <summary>The player who has come farthest of all, kept with the world.</summary>
[Stored("EncoreRecord")]
public sealed class EncoreRecord
{
    public long UserNo { get; set; }
    public int Wave { get; set; }
}
