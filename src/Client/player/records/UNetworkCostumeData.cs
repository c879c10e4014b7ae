/*
 * Holds one costume in mutable fields, which start empty, are given by value or come from the
 * server's record by way of the by-value constructor.
 */
using Kestrin.Data;

namespace Kestrin.Client;

public sealed class UNetworkCostumeData
{
    public long costumeNo;
    public int costumeTableID;
    public long useUnitNo; // the wearer, 0 for none
    public bool isShow = true;

    public UNetworkCostumeData() { }

    /// <summary>A costume that is only tried on.</summary>
    public UNetworkCostumeData(long costumeNo, int costumeTableID, long useUnitNo, bool isShow)
    {
        this.costumeNo = costumeNo;
        this.costumeTableID = costumeTableID;
        this.useUnitNo = useUnitNo;
        this.isShow = isShow;
    }

    /// <summary>
    /// ShowYn is a number here: 0 hides the costume, anything else shows it.
    /// </summary>
    public UNetworkCostumeData(_COSTUME_INFO info)
        : this(info.CostumeNo, info.CostumeId, info.UnitNo, info.ShowYn != 0) { }
}
