namespace Kestrin.Client.Growth;

/// <summary>Records of heroes as growth would make them.</summary>
public static class GrowthPreview
{
    /// <summary>The hero with all that it wears, at another grade, with other experience, or further awakened.</summary>
    public static UNetworkUnitData Of(
        UNetworkUnitData hero,
        int grade,
        int exp,
        int? unitTableID = null,
        int? ultimateGrade = null
    )
    {
        var preview = new UNetworkUnitData(
            0,
            unitTableID ?? hero.unitTableID,
            grade,
            ultimateGrade ?? hero.ultimateGrade,
            exp,
            titleID: hero.EquipTitle,
            costumeNo: hero.EquipCostumeNo,
            costumeTableID: hero.EquipCostumeTableID
        );
        hero.EquipOrb.CopyTo(preview.EquipOrb, 0);
        hero.EquipEmblem.CopyTo(preview.EquipEmblem, 0);
        return preview;
    }
}
