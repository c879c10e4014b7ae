using Kestrin.Data;

namespace Kestrin.Client.Preview;

/// <summary>The window that shows a kind of hero, as a chat line names it.</summary>
public sealed class UIChattingPreview_TypeUnit : UIBaseCtrl
{
    public HeroSheet sheet;

    /// <summary>Shows the hero as it would be in the player's own hands, with what the player's costumes add. False for one that the tables don't know.</summary>
    public bool SetUnitInform(int inUnitTableID)
    {
        if (Tables.GetUnitTable(inUnitTableID) is not { } row)
            return false;
        sheet.Show(new UNetworkUnitData(0, row.id, row.grade, 0, 0), row.id);
        return true;
    }
}
