/*
 * Fills the orb popup from three table rows: the orb, the ability that it names, and its option.
 * All labels are written on each call, so no text of an orb shown before stays behind. An id
 * without a row is no error.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Preview;

/// <summary>Explains an orb that somebody talks about.</summary>
public sealed class UIChattingPreview_Orb : UIBaseCtrl
{
    public Sprite iconSpirte,
        attributeIconSprite,
        orbGradeSprite;
    public Label nameLabel,
        attributeNameLabel,
        attributePointLabel,
        prefixAttributeNameLabel,
        prefixAttributePointLabel;

    /// <summary>The row of the option, which not every orb has.</summary>
    public SceneObject prefixRoot;

    /// <param name="inOrbPrefixTableID">Its option, 0 for none.</param>
    public void SetOrbInform(int inOrbTableID, int inOrbPrefixTableID)
    {
        var tables = Tables;
        var orb = tables.GetOrbTable(inOrbTableID);
        // The ability hangs on the orb's row, so for an unknown orb the lookup runs with id 0.
        var ability = tables.GetOrbAbilityTable(orb?.orb_ability ?? 0);
        var prefix = tables.GetOrbPrefixTable(inOrbPrefixTableID);
        orb?.SetOrbAndEmblemImg(attributeIconSprite, iconSpirte, orbGradeSprite);
        Write(nameLabel, orb?.GetOrbName(0) ?? "");
        Write(attributeNameLabel, tables.GetGameStringTableText(ability?.ui_string ?? 0));
        // A value of 12 reads "+12". Without a row the text is empty, so that no plus sign stands
        // alone.
        Write(attributePointLabel, ability == null ? "" : $"+{ability.GetBasicValueString()}");
        prefixRoot.SetActive(prefix != null);
        Write(prefixAttributeNameLabel, tables.GetGameStringTableText(prefix?.ui_string ?? 0));
        Write(prefixAttributePointLabel, prefix == null ? "" : $"+{prefix.GetBasicValueString()}");
    }
}
