/*
 * Writes an item's pictures, values and options on sprites and labels. Refresh first looks up the
 * table rows and the item type, then calls these methods with the slot's own widgets; called from
 * elsewhere, they rely on that lookup having been done for the current ServerData. Options are
 * read through OptionAt, and the grade's enchant steps decide how many there can be and when they
 * open.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Orbs;

/// <summary>Paints the item on the widgets that are handed in.</summary>
public abstract partial class OrbAndEmblemSlotBase
{
    /// <summary>
    /// Indexed by grade minus one, so the order must follow the grades, from 1 to 5.
    /// </summary>
    static readonly string[] rarities = ["common", "fine", "rare", "epic", "legend"];

    public virtual void SetIcon() => SetIcon(attributeIconSprite, iconSprite);

    /// <summary>
    /// The table row paints both sprites in one call, so nothing is painted unless both are there.
    /// </summary>
    public void SetIcon(Sprite? inside, Sprite? outside)
    {
        if (inside != null && outside != null)
            LocalData?.SetOrbAndEmblemImg(inside, outside);
    }

    public void SetGrade(Sprite? stars) => Units.HeroStars.Show(stars, null, LocalData?.grade ?? 0, 0);

    /// <summary>What was never built up shows none, and no plate behind it.</summary>
    public void SetLevel(Label? label)
    {
        Write(label, ServerData.EnchantGrade == 0 ? "" : $"+{ServerData.EnchantGrade}");
        label?.Object.SetActive(ServerData.EnchantGrade > 0);
    }

    /// <summary>
    /// Unlike the level label, the name shows +0 for an item that was never enchanted.
    /// </summary>
    public void SetName(Label? label) => Write(label, $"{LocalData?.GetOrbName(0)} +{ServerData.EnchantGrade}");

    /// <summary>
    /// Without an image the sprite keeps what it showed before; it is not hidden as an option's
    /// icon is.
    /// </summary>
    public void SetAttributeIcon(Sprite? sprite) =>
        Tables.GetGameImgTable(LocalAbilityData?.prefix_icon ?? 0)?.SettingSpriteImg(sprite);

    public void SetAttributeName(Label? label) => Write(label, Tables.GetGameStringTableText(LocalAbilityData?.ui_string ?? 0));

    public void SetAttributePoint(Label? label) => Write(label, $"+{GetAttributePointString(GetAttributePoint())}");

    /// <summary>How much of the main value comes from enchanting.</summary>
    public void SetAttributeAddPoint(Label? label, Label? bracket)
    {
        if (label == null || bracket == null)
            return;
        // The value at the current level less the value at level 0: 150 now and 120 at the start
        // give +30. At level 0 the difference is 0, so the text is emptied and the bracket hidden.
        var added = GetAttributePoint() - GetAttributePoint(0);
        label.Text = added > 0 ? Palette.Gain.Paint($"+{GetAttributePointString(added)}") : "";
        bracket.Color = Palette.Gain;
        bracket.Object.SetActive(added > 0);
    }

    public void SetPrefixAttributeIcon(Sprite? sprite) => ShowOptionIcon(sprite, LocalPrefixData?.prefix_icon);

    public void SetPrefixAttributeName(Label? label) =>
        Write(label, Tables.GetGameStringTableText(LocalPrefixData?.note_ui_string ?? 0));

    public void SetPrefixAttributePoint(Label? label) =>
        Write(label, LocalPrefixData == null ? "" : $"+{LocalPrefixData.GetBasicValueString()}");

    /// <summary>
    /// Locks the empty options that enchanting will open. Those that the grade never gets show their mark instead; without such
    /// marks the lock's parent is hidden.
    /// </summary>
    public void SetBonusAttributeView(SceneObject[] locks, SceneObject[]? notAvailable = null)
    {
        if (locks.Length == 0)
            return;
        // With room for two options and only the first taken, lock 0 is off, lock 1 is on, and
        // places 2 and 3 show their marks.
        var count = GetGradeBonusAttributeCount(LocalData?.grade ?? 0);
        foreach (var (i, padlock) in locks.Index())
        {
            var none = notAvailable?.ElementAtOrDefault(i);
            padlock.Parent?.SetActive(i < count);
            padlock.SetActive(i < count && ServerData.Option.ElementAtOrDefault(i) == 0);
            // Must follow the line that hides the lock's parent: where mark and lock share that
            // parent, this shows it again.
            if (i >= count)
                none?.Parent?.SetActive(true);
            none?.SetActive(i >= count);
        }
    }

    public void SetBonusAttributeIcon(Sprite[] sprites)
    {
        // An index beyond the record's options reads as 0, an empty option.
        foreach (var (i, sprite) in sprites.Index())
            ShowOptionIcon(sprite, OptionAt(i).Row?.prefix_icon);
    }

    /// <summary>The parent of an empty option's label is hidden. A fully enchanted option is written in gold.</summary>
    public void SetBonusAttributePoint(Label[] labels)
    {
        // A fully enchanted option shows its row's upgrade value, any other the basic value.
        foreach (var (i, label) in labels.Index())
        {
            var (row, isMax) = OptionAt(i);
            label.Object.Parent?.SetActive(row != null);
            label.Text =
                row == null ? ""
                : isMax ? Palette.BrassLight.Paint($"+{row.GetUpgradeValueString()}")
                : $"+{row.GetBasicValueString()}";
        }
    }

    void SetRarity()
    {
        // With the default piece name, grade 3 gives "item-rare".
        if (LocalData != null)
            raritySprite?.SpriteName = $"{rarityPiece}-{rarities[LocalData.grade - 1]}";
    }

    /// <summary>What each option is called, and at which level an empty one opens.</summary>
    void SetBonusAttributeTexts()
    {
        foreach (var (i, label) in bonusAttributeNameLabel.Index())
        {
            var (row, isMax) = OptionAt(i);
            var name = Tables.GetGameStringTableText(row?.note_ui_string ?? 0);
            label.Text = isMax ? Palette.BrassLight.Paint(name) : name;
        }
        if (bonusAttributeLockLabel.Length == 0)
            return;
        // Pairs the labels in order with the steps that add an option: if those are levels 3 and
        // 6, the first label reads +3 and the second +6. Labels left over keep their text.
        var opening = Steps(LocalData?.grade ?? 0).Where(step => step.HasAddOption());
        foreach (var (label, step) in bonusAttributeLockLabel.Zip(opening))
            label.Text = $"{Tables.GetGameStringTableText(TextKey.OpensAt)} +{step.enchant_level}";
    }

    /// <summary>
    /// Hides the sprite when there is no image, so that a slot used again doesn't show the last
    /// item's option.
    /// </summary>
    static void ShowOptionIcon(Sprite? sprite, int? imageID)
    {
        var image = Tables.GetGameImgTable(imageID ?? 0);
        sprite?.Object.SetActive(image != null);
        image?.SettingSpriteImg(sprite);
    }
}
