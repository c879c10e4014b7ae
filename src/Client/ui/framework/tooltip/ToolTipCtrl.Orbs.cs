/*
 * Fills the orb card of the tooltip window from one orb record and its table rows. ShowOrb is the
 * entry: it finds the orb's row, then lets one method each write the main value, the prefix, the
 * options and the set. ShowPrefix serves both the prefix and each taken option, as both are rows
 * of the same table.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The card of an orb or emblem.</summary>
public sealed partial class ToolTipCtrl
{
    const int OpensAt = TextKey.OpensAt;
    static readonly string Gained = Palette.Gain.Code,
        FullyEnchanted = Palette.BrassLight.Code;

    public Sprite orbInsideSprite,
        orbOutsideSprite,
        orbGradeSprite;
    public Label orbNameLabel,
        orbSlotLabel;

    public Sprite orbAttributeIconSprite;
    public Label orbAttributeNameLabel,
        orbAttributePointLabel;

    /// <summary>How much of the main value comes from enchanting, in brackets.</summary>
    public Label orbAttributeAddPointLabel;

    public Sprite orbPrefixAttributeIconSprite;
    public Label orbPrefixAttributeNameLabel,
        orbPrefixAttributePointLabel;

    /// <summary>Four places for options: taken, or to be opened by enchanting. Those that this grade doesn't have show neither.</summary>
    public SceneObject[] orbBonusAttributeOpen,
        orbBonusAttributeLock;
    public Sprite[] orbBonusAttributeIconSprite;
    public Label[] orbBonusAttributeNameLabel,
        orbBonusAttributePointLabel,
        orbBonusAttributeLockLabel;

    public Sprite orbSetIconSprite;
    public Label orbSetEffectNameLabel,
        orb2SetLabel,
        orb4SetLabel;

    void ShowOrb(_ORB_INFO? orb)
    {
        // Without an orb or its row the method leaves before writing anything, so the card keeps
        // what it showed.
        if (orb == null || Tables.GetOrbTable(orb.OrbID) is not { } row)
            return;
        Write(orbNameLabel, $"+{orb.EnchantGrade} {row.GetOrbName(0)}");
        // Slots up to 4 are named as orbs, higher ones as emblems.
        Write(orbSlotLabel, row.slot <= 4 ? row.GetOrbSlotName() : row.GetEmblemSlotName());
        row.SetOrbAndEmblemImg(orbInsideSprite, orbOutsideSprite, orbGradeSprite);
        ShowMainValue(row.GetAbilityTable(), orb.EnchantGrade);
        ShowPrefix(orb.PrefixID, orbPrefixAttributeIconSprite, orbPrefixAttributeNameLabel, orbPrefixAttributePointLabel);
        ShowOptions(orb, row);
        ShowSet(Tables.GetOrbSetTable(row.set_category));
    }

    void ShowMainValue(UTable_OrbAbilityTable? ability, int enchanted)
    {
        if (ability == null)
            return;
        Tables.GetGameImgTable(ability.prefix_icon)?.SettingSpriteImg(orbAttributeIconSprite);
        Write(orbAttributeNameLabel, Tables.GetGameStringTableText(ability.ui_string));
        Write(orbAttributePointLabel, $"+{ability.GetValueString(ability.GetPoint(enchanted))}");
        // The point value already contains the enchanting, so its share is the difference to level
        // 0: with 30 at +0 and 75 at the current level, the card shows +75 and (+45).
        var gained = ability.GetPoint(enchanted) - ability.GetPoint(0);
        Write(orbAttributeAddPointLabel, gained > 0 ? $"{Gained}(+{ability.GetValueString(gained)})[-]" : "");
    }

    /// <param name="option">Row of the option; below 0 when it is fully enchanted.</param>
    static void ShowPrefix(int option, Sprite? icon, Label? name, Label? value)
    {
        // The sign only marks full enchanting, so -1203 and 1203 find the same row. The check for
        // the colour below needs the signed number.
        var prefix = Tables.GetOrbPrefixTable(Math.Abs(option));
        var image = Tables.GetGameImgTable(prefix?.prefix_icon ?? 0);
        // An icon left from the orb shown before is hidden if this one has no image, just as the
        // texts are emptied without a row.
        icon.Alive()?.Object.SetActive(image != null);
        image?.SettingSpriteImg(icon);
        Write(name, prefix == null ? "" : Tables.GetGameStringTableText(prefix.note_ui_string));
        Write(
            value,
            prefix == null ? ""
                : UGameStatices.IsOrbPrefixMaxEnchant(option) ? $"{FullyEnchanted}+{prefix.GetUpgradeValueString()}[-]"
                : $"+{prefix.GetBasicValueString()}"
        );
    }

    void ShowOptions(_ORB_INFO orb, UTable_OrbTable row)
    {
        // Keeps just the enchant steps that add an option, so that the step at index i tells at
        // which level place i opens.
        var places = OrbRules.EnchantSteps(Tables, orb.OrbType, row.grade).FindAll(step => step.HasAddOption());
        for (var i = 0; i < orbBonusAttributeOpen.Length; i++)
        {
            // The orb may carry fewer options than the card has places; the rest count as 0, which
            // means not taken.
            var option = i < orb.Option.Length ? orb.Option[i] : 0;
            orbBonusAttributeOpen[i].SetActive(option != 0);
            // With steps at +3 and +6 and only the first option taken, place 0 is open, place 1 is
            // locked and reads +6, and places 2 and 3 show neither.
            orbBonusAttributeLock[i].SetActive(option == 0 && i < places.Count);
            if (i < places.Count)
                Write(orbBonusAttributeLockLabel[i], $"{Tables.GetGameStringTableText(OpensAt)} +{places[i].enchant_level}");
            if (option != 0)
                ShowPrefix(option, orbBonusAttributeIconSprite[i], orbBonusAttributeNameLabel[i], orbBonusAttributePointLabel[i]);
        }
    }

    void ShowSet(UTable_OrbSetTable? set)
    {
        if (set == null)
            return;
        Tables.GetGameImgTable(set.icon_id)?.SettingSpriteImg(orbSetIconSprite);
        orbSetIconSprite.MakePixelPerfect();
        var note = Tables.GetGameStringTableText(set.note_ui_string);
        Write(orbSetEffectNameLabel, Tables.GetGameStringTableText(set.ui_string));
        // G7 writes no trailing zeros, so 15 stays 15 and 12.5 stays 12.5. Both lines share one
        // note and differ only in the value.
        Write(orb2SetLabel, $"{note} +{set.set_ability2:G7}%");
        Write(orb4SetLabel, $"{note} +{set.set_ability4:G7}%");
    }
}
