using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>
/// One orb or emblem, wherever a screen shows one. It holds the item's record and rows; its painting operations take the widgets,
/// so that a popup can lay the same item out in widgets of its own. A missing widget is passed over.
/// </summary>
public abstract partial class OrbAndEmblemSlotBase : UIBaseCtrl
{
    public const int INVALID_PREFIX_NO = 0;

    const int OrbSlots = 4;

    /// <summary>What an item adds to the values that a summary names.</summary>
    public sealed class OrbAndEmblemStatData
    {
        public float hpPoint,
            hpPercentPoint,
            attackPoint,
            attackPercentPoint,
            defPoint,
            defPercentPoint,
            criPoint,
            criDmgPoint;

        internal void Add(int ability, float value)
        {
            switch ((EItemAbilityType)ability)
            {
                case EItemAbilityType.HPMax:
                    hpPoint += value;
                    break;
                case EItemAbilityType.AtkUp:
                    attackPoint += value;
                    break;
                case EItemAbilityType.DefUp:
                    defPoint += value;
                    break;
                case EItemAbilityType.CritUp:
                    criPoint += value;
                    break;
                case EItemAbilityType.HPMaxPer:
                    hpPercentPoint += value;
                    break;
                case EItemAbilityType.AtkUpPer:
                    attackPercentPoint += value;
                    break;
                case EItemAbilityType.DefUpPer:
                    defPercentPoint += value;
                    break;
                case EItemAbilityType.CritDmgUp:
                    criDmgPoint += value;
                    break;
            }
        }
    }

    public SceneObject? newMark,
        equipMark,
        selectMarkBody;

    /// <summary>The frame, the picture in it, and the strip of stars.</summary>
    public Sprite? iconSprite,
        attributeIconSprite,
        gradeSprite;

    /// <summary>Tells the grade by its colour: a piece of the kit whose name begins with <see cref="rarityPiece"/>.</summary>
    public Sprite? raritySprite;
    public string rarityPiece = "item";
    public Label? levelLabel,
        nameLabel;
    public Sprite? mainAttributeIconSprite,
        prefixAttributeIconSprite;
    public Label? attributeNameLabel,
        attributePointLabel,
        attributeAddPointLabel,
        attributeAddPointBracketLabel,
        prefixAttributeNameLabel,
        prefixAttributePointLabel;

    /// <summary>The four options: taken, still to be opened, or more than this grade ever gets.</summary>
    public Sprite[] bonusAttributeIconSprite = [];
    public Label[] bonusAttributeNameLabel = [],
        bonusAttributePointLabel = [],
        bonusAttributeLockLabel = [];
    public SceneObject[] bonusAttributeLock = [],
        bonusAttributeNone = [];

    /// <summary>Screens bind these themselves.</summary>
    public Button? equipBtn,
        selectBtnBody;

    public EEquipItemType itemType { get; protected set; }
    public EEmblemEquipSlot emblemSlotNo { get; set; }

    /// <summary>The account's own record. After replacing it, call <see cref="Refresh"/>.</summary>
    public _ORB_INFO ServerData { get; set; } = new();
    public UTable_OrbTable? LocalData { get; private set; }
    public UTable_OrbAbilityTable? LocalAbilityData { get; private set; }

    /// <summary>Nothing for an item without a prefix.</summary>
    public UTable_OrbPrefixTable? LocalPrefixData { get; private set; }

    public virtual void MakeSlot(_ORB_INFO record)
    {
        ServerData = record;
        Refresh();
    }

    /// <summary>Looks the rows up and paints the slot's own widgets.</summary>
    public virtual void Refresh()
    {
        SetLocalData();
        SetItemType();
        SetIcon();
        SetGrade(gradeSprite);
        SetRarity();
        SetLevel(levelLabel);
        SetName(nameLabel);
        SetAttributeIcon(mainAttributeIconSprite);
        SetAttributePoint(attributePointLabel);
        SetAttributeName(attributeNameLabel);
        SetAttributeAddPoint(attributeAddPointLabel, attributeAddPointBracketLabel);
        SetPrefixAttributeIcon(prefixAttributeIconSprite);
        SetPrefixAttributeName(prefixAttributeNameLabel);
        SetPrefixAttributePoint(prefixAttributePointLabel);
        SetBonusAttributeView(bonusAttributeLock, bonusAttributeNone);
        SetBonusAttributeIcon(bonusAttributeIconSprite);
        SetBonusAttributePoint(bonusAttributePointLabel);
        SetBonusAttributeTexts();
        SetNewMark();
        equipMark?.SetActive(ServerData.UnitNo != 0);
    }

    public virtual void Init() => Write(levelLabel, "");

    public void SetLocalData()
    {
        LocalData = Tables.GetOrbTable(ServerData.OrbID);
        LocalAbilityData = LocalData?.GetAbilityTable();
        LocalPrefixData = Tables.GetOrbPrefixTable(ServerData.PrefixID);
    }

    /// <summary>The table's slots 1 to 4 are those of orbs, 5 to 8 those of emblems.</summary>
    public virtual void SetItemType()
    {
        var slot = LocalData?.slot ?? 0;
        itemType = slot <= OrbSlots ? EEquipItemType.Orb : EEquipItemType.Emblem;
        if (slot is > OrbSlots and <= 2 * OrbSlots)
            emblemSlotNo = (EEmblemEquipSlot)(slot - OrbSlots - 1);
    }

    public virtual void SetSelectMark(bool isOn) => selectMarkBody?.SetActive(isOn);

    public virtual void SetNewMark() =>
        newMark?.SetActive(ServerData.IsNew && !Player.playerSceneData.orbNewMarkHasNoList.Contains(ServerData.OrbNo));

    /// <summary>Lets tutorials find a child of this very slot by name.</summary>
    public void SetSlotChildNameChange(SceneObject child) => child.Name = Object.Name + child.Name;

    public bool IsMaxBuildUp() => ServerData.EnchantGrade == Const_MaxOrbUpgrade;

    public float GetAttributePoint() => GetAttributePoint(ServerData.EnchantGrade);

    public float GetAttributePoint(int level) => LocalAbilityData?.GetPoint(level) ?? 0;

    public string GetAttributePointString(float value) => LocalAbilityData?.GetValueString(value) ?? "";

    List<UTable_OrbLevelProbabilityTable> Steps(int grade) =>
        OrbRules.EnchantSteps(Tables, itemType == EEquipItemType.Orb ? eOrb.ORB : eOrb.ORB_EX, grade);

    /// <summary>How many options an item of this grade can ever hold.</summary>
    public int GetGradeBonusAttributeCount(int grade) => Steps(grade).Count(step => step.HasAddOption());

    /// <summary>The step to the next level; the table's last row when there is none.</summary>
    public UTable_OrbLevelProbabilityTable? GetBuildUpInfo() =>
        Steps(LocalData?.grade ?? 0).Find(step => step.enchant_level == ServerData.EnchantGrade + 1)
        ?? Tables.GetOrblevelProbabilityTableList().LastOrDefault();

    /// <summary>The last option before the first empty one; -1 without any.</summary>
    public int GetLastOptionIndex() => ServerData.Option.TakeWhile(option => option != 0).Count() - 1;

    /// <summary>An option's id is negative once it is fully enchanted.</summary>
    (UTable_OrbPrefixTable? Row, bool IsMax) OptionAt(int index)
    {
        var id = ServerData.Option.ElementAtOrDefault(index);
        return (Tables.GetOrbPrefixTable(Math.Abs(id)), UGameStatices.IsOrbPrefixMaxEnchant(id));
    }

    [Obsolete(Uncalled.SoFar)]
    public OrbAndEmblemStatData GetOrbAndEmblemStat()
    {
        var sum = new OrbAndEmblemStatData();
        sum.Add(LocalAbilityData?.ability ?? 0, GetAttributePoint());
        sum.Add(LocalPrefixData?.ability ?? 0, LocalPrefixData?.basic ?? 0);
        for (var i = 0; i < ServerData.Option.Length; i++)
            if (OptionAt(i) is ({ } row, var isMax))
                sum.Add(row.ability, isMax ? row.upgrade : row.basic);
        return sum;
    }
}
