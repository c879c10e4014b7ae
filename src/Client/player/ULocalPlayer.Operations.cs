namespace Kestrin.Client;

public sealed partial class ULocalPlayer
{
    /// <summary>Heroes and items that the server holds back for now.</summary>
    public readonly HashSet<int> lockUnitTableData = [], lockItemTableData = [];

    public bool IsLockUnitTableData(int unitTableID) => lockUnitTableData.Contains(unitTableID);
    public bool IsLockItemTableData(int itemTableID) => lockItemTableData.Contains(itemTableID);
}
