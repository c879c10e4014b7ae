using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The quickest clears of a stage and who took part in it, kept by the store under the stage's negative number.</summary>
public sealed class StageRanking
{
    const int Places = 50;

    public List<_STAGE_RECORD_INFO> Records { get; set; } = [];

    /// <summary>How often each hero stood in each of the four slots.</summary>
    public Dictionary<int, int[]> Uses { get; set; } = [];

    public static StageRanking Of(Call call, int stage) => call.Store.Open(-stage).Get<StageRanking>();

    public void Add(Call call, List<_UNIT_INFO> team, double seconds)
    {
        for (var slot = 0; slot < team.Count && slot < 4; slot++)
        {
            if (!Uses.TryGetValue(team[slot]._nUnitId, out var uses)) Uses[team[slot]._nUnitId] = uses = new int[4];
            uses[slot]++;
        }
        var old = Records.Find(record => record.UserNo == call.Account.No);
        if (old is not null && old.ClearTime <= seconds) return;
        if (old is not null) Records.Remove(old);
        Records.Add(new _STAGE_RECORD_INFO
        {
            UserNo = call.Account.No, UserName = call.Info.UserName, UserLevel = call.Level, ClearTime = seconds, Comment = old?.Comment ?? "",
            listUnit = [.. team.Select((hero, slot) => Record(call, hero, slot))],
        });
        Records = [.. Records.OrderBy(record => record.ClearTime).Take(Places)];
        for (var place = 0; place < Records.Count; place++) Records[place].Ranking = place + 1;
    }

    public static _UNIT_RECORD Record(Call call, _UNIT_INFO hero, int slot) => new()
    {
        UnitId = hero._nUnitId, TeamSlot = slot, UnitLevel = hero._nLevel, UnitGrade = hero._nGrade, UltimateGrade = hero._nUltimateGrade,
        CategoryId = call.Tables.GetUnitTable(hero._nUnitId)!.max_level_category_id,
    };
}
