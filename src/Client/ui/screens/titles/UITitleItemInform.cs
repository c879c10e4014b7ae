using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Titles;

/// <summary>A title's badge, name and bonuses.</summary>
public sealed class UITitleItemInform : UIBaseCtrl
{
    /// <summary>For titles that can only be won in the territory war.</summary>
    public SceneObject limitRoot;
    public Sprite iconSprite;
    public Label nameLabel;

    /// <summary>Five places, and what stands in them.</summary>
    public SceneObject abilityRoot;
    public SceneObject[] abilityObjects;
    public Sprite[] abilitySprites;
    public Label[] abilityLabels;

    public void MakeSlot(int inTitleID)
    {
        var tables = Tables;
        var title = tables.GetUnitTitletable(inTitleID);
        Object.SetActive(title != null);
        if (title == null)
            return;
        tables.GetGameImgTable(title.title_icon_id)?.SettingSpriteImg(iconSprite);
        Write(nameLabel, tables.GetGameStringTableText(title.title_string_id));
        limitRoot.SetActive(title.title_type == ETitleItemType.dominion_title);
        // The account's record has the bonuses in order.
        var bonuses = new UNetworkTitleData(inTitleID);
        for (var i = 0; i < abilityObjects.Length; i++)
        {
            var kind = bonuses.itemAbilityTypes[i];
            var amount = bonuses.itemAbillityAmount[i];
            abilityObjects[i].SetActive(kind != EItemAbilityType.None);
            if (kind == EItemAbilityType.None)
                continue;
            tables.GetGameImgTable(tables.GetTitleAbilityIcon((int)kind)?.icon_id ?? 0)?.SettingSpriteImg(abilitySprites[i]);
            abilityLabels[i].Text = $"+{GetBasicValueString(kind, amount)}";
        }
    }

    /// <summary>Health, attack and defence may come as points; all the rest is percent.</summary>
    public static string GetBasicValueString(EItemAbilityType inAbilityType, float inAbilityValue) =>
        inAbilityType switch
        {
            >= EItemAbilityType.HPMax and <= EItemAbilityType.DefUp => $"{MathF.Round(inAbilityValue):0}",
            > EItemAbilityType.DefUp and < EItemAbilityType.Max => $"{inAbilityValue:N1}%",
            _ => "",
        };

    public void ShowAbilities(bool isShown) => abilityRoot.SetActive(isShown);

    public void SetDim(bool isDim)
    {
        iconSprite.Alpha = isDim ? 0.35f : 1;
        nameLabel.Alpha = isDim ? 0.6f : 1;
    }
}
