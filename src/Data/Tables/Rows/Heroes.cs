/*
 * Describes heroes and monsters as characters: who they are, how they look, and the badges, battle
 * styles and titles they can have. UTable_Unit keeps the table's raw numbers, and its methods turn
 * them into names, pictures and friendships. Texts and other rows are fetched at each call, so
 * their tables must be loaded first. UTable_UnitVisual likewise parses its vectors when asked and
 * not in advance. A title finds the column of a bonus first and then reads the value column of the
 * same number.
 */
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A hero or monster as a character: grade, realm, battle style, friends, texts.</summary>
[Row<UTable_UnitVisual>]
public sealed class UTable_Unit : CSVData
{
    public int grade;
    public int ultimate; // 2: can awaken

    [Values<ERealmType>]
    public int unit_group;

    [Values<EUnitBattleStyleType>]
    public int battle_type;
    public int unit_exclusive;

    public EXCLUSIVE_TYPE ExclusiveType => (EXCLUSIVE_TYPE)unit_exclusive;

    public int unit_category_ID; // the same for a hero's awakened form
    public int max_level_category_id;

    /// <summary>
    /// The attribute names the column that these numbers refer to. They are categories and not row
    /// ids, so one entry covers a hero and the awakened form.
    /// </summary>
    [Row<UTable_Unit>(nameof(unit_category_ID))]
    public string pair = ""; // categories of friends, between slashes

    [Texture]
    public int icon_id;

    [Text]
    public int ui_string,
        note_ui_string,
        Summon_ui_string;

    [Row<UTable_UnitGradeReward>(nameof(UTable_UnitGradeReward.grade_reward_group))]
    public int grade_reward_group;

    [Row<UTable_UnitPosition>]
    public int position_1,
        position_2;
    public int get_mileage;

    [Row<UTable_GalleryUnitIllust>]
    public int illust_id;

    [Row<UTable_Unit>]
    public int basic_visual_id;

    /// <summary>
    /// IsRelationFriendly compares plain numbers, so a 0 in a pair cell would match a hero of
    /// category 0. Refusing that category keeps 0 free to mean no friend.
    /// </summary>
    internal override string? Mistake() => unit_category_ID == 0 ? "heroes without friends are friends of category 0" : null;

    public string GetUnitName() => GameText(ui_string);

    /// <summary>
    /// Parses the cell at each call. The results are categories, so do not pass them to
    /// GetUnitTable, which takes a row id.
    /// </summary>
    public int[] GetRelationIDs() => CellText.Ints(pair);

    /// <summary>
    /// Takes a row id, finds that hero's category and looks for it in this hero's pair. With the
    /// pair "12/15", a hero of category 12 gives true whatever the row id; an id without a row
    /// gives false. Only this row's list is read, so the answer can differ when the two heroes are
    /// swapped.
    /// </summary>
    public bool IsRelationFriendly(int inUnitTableID) =>
        Tables.GetUnitTable(inUnitTableID) is { } other && GetRelationIDs().Contains(other.unit_category_ID);

    public bool IsUltimateUp() => ultimate == 2;

    /// <summary>
    /// A number outside the listed realms gives an empty name and no error. A new realm needs an
    /// arm here and in GetCountryImageID, where whatever has no arm, UnderCity included, gets
    /// picture 3459.
    /// </summary>
    public string GetCountryName() =>
        (ERealmType)unit_group switch
        {
            ERealmType.Selvas => Tables.GetGameStringTableText(UStringDefine.EStrID.Selvas),
            ERealmType.MyersKingdom => Tables.GetGameStringTableText(UStringDefine.EStrID.Myers),
            ERealmType.Inua => Tables.GetGameStringTableText(UStringDefine.EStrID.Inua),
            ERealmType.JinEmpire => Tables.GetGameStringTableText(UStringDefine.EStrID.Jin),
            ERealmType.TragarUnion => Tables.GetGameStringTableText(UStringDefine.EStrID.Traga),
            ERealmType.UnderCity => Tables.GetGameStringTableText(UStringDefine.EStrID.UnderCity),
            ERealmType.Kestrin => Tables.GetGameStringTableText(UStringDefine.EStrID.Kestrin),
            _ => "",
        };

    /// <summary>The picture of the realm's badge.</summary>
    public int GetCountryImageID() =>
        (ERealmType)unit_group switch
        {
            ERealmType.Selvas => 3454,
            ERealmType.MyersKingdom => 3455,
            ERealmType.Inua => 3456,
            ERealmType.JinEmpire => 3458,
            ERealmType.TragarUnion => 3457,
            ERealmType.Kestrin => 3450,
            _ => 3459,
        };

    /// <summary>
    /// Adds the icon only; the model, clips and effect are added by the UTable_UnitVisual row.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets) => Collect(assets, Tables.GetGameImgTable, icon_id);

    /// <summary>
    /// Being static, it has no row to start from and goes to the manager's instance. Types other
    /// than 0, 1 and 2 give an empty text.
    /// </summary>
    public static string GetBattleTypeText(int type) =>
        type switch
        {
            0 => UGameTableManager.Instance.GetGameStringTableText(UStringDefine.EStrID.BattleType_Defence),
            1 => UGameTableManager.Instance.GetGameStringTableText(UStringDefine.EStrID.BattleType_Attack),
            2 => UGameTableManager.Instance.GetGameStringTableText(UStringDefine.EStrID.BattleType_Support),
            _ => "",
        };
}

/// <summary>How a hero or monster looks: model, clips, effects, scales.</summary>
public sealed class UTable_UnitVisual : CSVData
{
    public string unit_prefeb = "",
        character_anim = "",
        monster_anim = "",
        lobby_anim = "",
        character_clip = "",
        monster_clip = "",
        lobby_clip = "";
    public float lobby_scale,
        game_scale,
        attach_scale,
        pvp_loading_scale;
    public string fx_file = "",
        fx_attach_bone = "";

    [Vector]
    public string fx_scale = "",
        fx_offset = "";

    [Vector]
    public string fx_rotation = ""; // whole degrees

    [Row<UTable_SoundFX>]
    public int beAttackedVoice;

    /// <summary>
    /// Parsed anew at each call, as are the scale and rotation below, so a caller that needs it
    /// every frame should keep the result.
    /// </summary>
    public Vector3 GetParingFXOffset() => CellText.Vector(fx_offset);

    public Vector3 GetParsingFXScale() => CellText.Vector(fx_scale);

    /// <summary>
    /// Works in two steps: the text becomes a vector of degrees, and Angles.Turn makes the rotation
    /// from it.
    /// </summary>
    public Quaternion GetParingFXQuaternion() => Angles.Turn(CellText.Vector(fx_rotation));

    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        // The asset type has to fit the file: the model and the effect are templates, while the
        // animation and clip files are loaded as text.
        AddAssetData(EGameAssetType.Template, assets, unit_prefeb);
        AddAssetData(
            EGameAssetType.Text,
            assets,
            character_anim,
            monster_anim,
            lobby_anim,
            character_clip,
            monster_clip,
            lobby_clip
        );
        AddAssetData(EGameAssetType.Template, assets, fx_file);
    }
}

/// <summary>A badge for what a hero is good at.</summary>
public sealed class UTable_UnitPosition : CSVData
{
    [Text]
    public int ui_string;

    [Image]
    public int icon_id;
    public int background_color_type;
}

/// <summary>A battle style.</summary>
public sealed class UTable_UnitBattleType : CSVData
{
    public int battle_type_id;

    [Image]
    public int icon_id,
        icon_character;

    [Text]
    public int ui_string;
}

/// <summary>A title that a hero can wear, with its bonuses.</summary>
public sealed class UTable_UnitTitle : CSVData
{
    public ETitleItemType title_type;

    [Sprite]
    public int title_icon_id;

    [Text]
    public int title_string_id,
        title_condition_string_id;
    public int title_condition_id;

    /// <summary>
    /// Each ability column belongs to the value column of the same number, and the pairs must stay
    /// aligned when columns are added.
    /// </summary>
    [Values<EItemAbilityType>]
    public int ability_1;
    public float ability_1_value;

    [Values<EItemAbilityType>]
    public int ability_2;
    public float ability_2_value;

    [Values<EItemAbilityType>]
    public int ability_3;
    public float ability_3_value;

    [Values<EItemAbilityType>]
    public int ability_4;
    public float ability_4_value;

    [Values<EItemAbilityType>]
    public int ability_5;
    public float ability_5_value;

    public bool HasAbilityType(EItemAbilityType inAbilityType) => Place(inAbilityType) != 0;

    /// <summary>
    /// A bonus that the title lacks has place 0, which is no column. Ask HasAbilityType first where
    /// a missing bonus must be told from one worth 0.
    /// </summary>
    public float GetAbilityValue(EItemAbilityType inAbilityType) =>
        Pick(Place(inAbilityType), ability_1_value, ability_2_value, ability_3_value, ability_4_value, ability_5_value);

    /// <summary>
    /// Gives the column's number from 1, or 0 if no column holds the kind. The order here must
    /// match the order of values in GetAbilityValue: a kind in ability_3 gives 3, which picks
    /// ability_3_value.
    /// </summary>
    int Place(EItemAbilityType kind) => PlaceOf((int)kind, ability_1, ability_2, ability_3, ability_4, ability_5);
}

/// <summary>The icon of a title's bonus.</summary>
public sealed class UTable_TitleAbilityIcon : CSVData
{
    public int icon_id;
}
