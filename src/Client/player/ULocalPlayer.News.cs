/*
 * Turns gained heroes, given by owned number or by table id, into pairs of id and grade, which one
 * coroutine then posts to the chat line by line.
 */
using System.Collections;
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Announces rare heroes that the player has just gained in the chat.</summary>
public sealed partial class ULocalPlayer
{
    /// <summary>Between two lines, so that each can be read.</summary>
    const double NewsPause = 1.1;

    /// <summary>
    /// ToList fixes ids and grades before the coroutine starts; OfType drops numbers without a
    /// hero.
    /// </summary>
    public void SendUnitChatMsg(List<long> unitNos, int inGetString) =>
        StartTask(
            SpreadNews(
                inGetString,
                unitNos
                    .Select(netPlayerData.FindUnitData)
                    .OfType<UNetworkUnitData>()
                    .Select(unit => (unit.unitTableID, unit.unitGrade))
                    .ToList()
            )
        );

    /// <summary>
    /// Here the grade comes from the table row, not from an owned hero.
    /// </summary>
    public void SendUnitChatMsg(List<int> unitTableIDs, int inGetString) =>
        StartTask(
            SpreadNews(
                inGetString,
                unitTableIDs.Select(Tables.GetUnitTable).OfType<UTable_Unit>().Select(row => (row.id, row.grade)).ToList()
            )
        );

    static IEnumerator SpreadNews(int place, List<(int Unit, int Grade)> heroes)
    {
        foreach (var (unit, grade) in heroes)
        {
            // Without a chat manager the line is lost, yet its pause still passes.
            UIChattingManager.instance?.UnitGainMessage(unit, grade, place);
            yield return Wait.Seconds(NewsPause);
        }
    }
}
