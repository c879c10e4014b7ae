namespace Kestrin.Client.Preview;

/// <summary>The window that shows a kind of hero, as a chat line names it.</summary>
public sealed class UIChattingPreview_TypeUnit : UIBaseCtrl
{
    public HeroSheet sheet;

    /// <summary>False for a hero that the tables don't know.</summary>
    public bool SetUnitInform(int inUnitTableID) => sheet.Show(inUnitTableID);
}
