/*
 * Turns ids and enum values into pictures and texts by way of the data tables, for widgets that
 * the calling screens own. Setters look up a row and put its sprite, picture or text on the
 * widget; getters return the result and leave the widget to the caller. A missing row is an
 * expected case with two answers: names, stars and the territory emblem hide their widget, while
 * plain images and league marks leave theirs as it was. The fields hold fixed lookup data, so no
 * call depends on an earlier one.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Pictures and texts of heroes, guilds and teams that all screens share.</summary>
public static partial class UGameStatices
{
    /// <summary>Rows of the star strips' pictures; a star is so many units wide.</summary>
    static readonly Dictionary<GRADE_WIDTH_TYPE, (int Normal, int Awaken, int Width)> stars = new()
    {
        [GRADE_WIDTH_TYPE.Big] = (normalUnitGradeBigImgID, ultimateUnitGradeBigImgID, unitGradeBigWidth),
        [GRADE_WIDTH_TYPE.Small] = (normalUnitGradeSmallImgID, ultimateUnitGradeSmallImgID, unitGradeSmallWidth),
    };

    /// <summary>Rows of the guard counter's pictures, from 0 to 10; what has none shows the one for 1.</summary>
    static readonly int[] stackCounts = [3427, 3418, 3419, 3420, 3421, 3422, 3423, 3424, 3425, 3426, 3428];

    /// <summary>
    /// Indexed by the number of SkillUseConditionType, so the order has to follow that enum; an
    /// entry put in the middle would shift the texts of all later conditions.
    /// </summary>
    static readonly int[] skillUseConditions =
    [
        TextKey.SkillUseCondition_None,
        TextKey.SkillUseCondition_MaxHP_Over,
        TextKey.SkillUseCondition_MaxHP_Less,
        TextKey.SkillUseCondition_CoolTime_Count,
        TextKey.SkillUseCondition_Shield_Enable,
        TextKey.SkillUseCondition_OurDebuff_Count,
        TextKey.SkillUseCondition_EnemyDebuff_Count,
        TextKey.SkillUseCondition_Skill_StackCount,
        TextKey.SkillUseCondition_EnemyShield_Enable,
        TextKey.SkillUseCondition_EnemyDebuff_Uncontrol,
        TextKey.SkillUseCondition_EnemyDebuff_Bleeding,
        TextKey.SkillUseCondition_EnemyDebuff_Burn,
        TextKey.SkillUseCondition_EnemyDebuff_Freeze,
    ];

    /// <summary>
    /// Indexed by the number of ERealmType. These are the endings of resource paths, not shown
    /// texts. Numbers 0 and 6 share "Common", which also serves for numbers outside the array.
    /// </summary>
    static readonly string[] realmPictures = ["Common", "Selvas", "Myers", "Inua", "Jin", "Tragar", "Common", "Kestrin"];

    /// <summary>
    /// Hides the label when the unit has no row, and shows it again when it has one, so a label can
    /// be reused for changing units.
    /// </summary>
    public static void SetUnitName(int unit, Label? label, UnitNameColorUse colorUse = UnitNameColorUse.Use)
    {
        if (!label.Lives())
            return;
        var row = Tables.GetUnitTable(unit);
        label.Object.SetActive(row != null);
        var name = row == null ? "" : Tables.GetGameStringTableText(row.ui_string);
        // The name stands between a colour code and "[-]", which ends the colour. Without a row
        // the text is emptied with no codes around it.
        label.Text =
            row != null && colorUse == UnitNameColorUse.Use
                ? $"{(row.IsUltimateUp() ? ultimateColor : normalColor)}{name}[-]"
                : name;
    }

    public static void SetUnitGradeNormal(int grade, Sprite? sprite, GRADE_WIDTH_TYPE width) =>
        SetStars(stars[width].Normal, grade, sprite, width);

    public static void SetUnitGradeAwaken(int grade, Sprite? sprite, GRADE_WIDTH_TYPE width) =>
        SetStars(stars[width].Awaken, grade, sprite, width);

    /// <summary>
    /// Sets both strips first and lays them over each other last, when their widths are known. If
    /// either sprite is gone, the other still gets its stars.
    /// </summary>
    public static void SetUnitGrade(int grade, Sprite? sprite, int awakenedGrade, Sprite? awakenedSprite, GRADE_WIDTH_TYPE width)
    {
        SetUnitGradeNormal(grade, sprite, width);
        SetUnitGradeAwaken(awakenedGrade, awakenedSprite, width);
        if (sprite.Lives() && awakenedSprite.Lives())
            Units.HeroStars.LayOver(sprite, awakenedSprite);
    }

    /// <summary>
    /// Shared by both kinds of stars: only the image row differs, while the width of one star
    /// depends on the size alone. Sizes other than Big and Small have no entry in the dictionary
    /// and throw.
    /// </summary>
    static void SetStars(int image, int grade, Sprite? sprite, GRADE_WIDTH_TYPE width)
    {
        if (!sprite.Lives())
            return;
        var row = Tables.GetGameImgTable(image);
        // An unknown image hides the strip and clears its sprite name, so the previous picture
        // doesn't stay behind on it.
        sprite.Object.SetActive(row != null);
        if (row == null)
            sprite.SpriteName = "";
        row?.SettingSpriteImg(sprite);
        // The grade is shown through the width alone: grade 3 makes the strip three star widths
        // wide, and grade 0 makes it 0 wide. It comes after the sprite is set, so this width is
        // the one that remains.
        sprite.Width = grade * stars[width].Width;
    }

    /// <summary>
    /// Each set of icons lies in a row in the order of the enum: style number 1 gives 3416 in
    /// battle and 3452 elsewhere. Styles out of range give 0, which callers look up like any other
    /// id.
    /// </summary>
    public static int GetBattleTypeToIconID(EUnitBattleStyleType style, bool inBattle) =>
        style is < 0 or >= EUnitBattleStyleType.Max ? 0 : (inBattle ? 3415 : 3451) + (int)style;

    /// <summary>Nothing, and an empty name, for what has no picture.</summary>
    public static SpriteSource GetBattleTypeToAtlas(EUnitBattleStyleType style, bool inBattle) =>
        Tables.GetGameImgTable(GetBattleTypeToIconID(style, inBattle)) is { } image
            ? new(image.GetImgAtlas(), image.sprite)
            : new(null, "");

    public static void SetFriendlyRelationImg(bool isFriendly, Sprite sprite) => SetImage(isFriendly ? 3574 : 3570, sprite);

    /// <summary>
    /// The ids don't follow the count, hence the array: 0 gives 3427, 1 gives 3418 and 10 gives
    /// 3428. Counts of -1 or 11 fall back to index 1, so to 3418.
    /// </summary>
    public static void SetStackCountImg(int count, Sprite sprite) =>
        SetImage(stackCounts[count >= 0 && count < stackCounts.Length ? count : 1], sprite);

    /// <summary>
    /// Without a row for the image the sprite keeps what it showed and stays as visible as it was.
    /// </summary>
    public static void SetImage(int image, Sprite? sprite) => Tables.GetGameImgTable(image)?.SettingSpriteImg(sprite);

    /// <summary>
    /// Callers pass 0 when a row on the way to the image is missing, so a broken chain from costume
    /// to item to icon needs no check of its own.
    /// </summary>
    static Picture? GetPicture(int image) => Tables.GetGameImgTable(image)?.GetImgTexture();

    /// <summary>The hero's portrait, or that of a costume.</summary>
    public static Picture? GetUnitTexture(int unit, int costume) =>
        costume == 0
            ? GetPicture(Tables.GetUnitTable(unit)?.icon_id ?? 0)
            : GetPicture(Tables.GetItemTable(Tables.GetCostumeInfoTable(costume)?.item_id ?? 0)?.icon_id ?? 0);

    /// <summary>The picture behind heroes of a realm.</summary>
    public static Picture? GetUnitInformBackImg(ERealmType realm)
    {
        var path =
            "OutGameRes/Common/UI/UI_TribeBG/UI_Tribe_"
            + realmPictures[(int)realm >= 0 && (int)realm < realmPictures.Length ? (int)realm : 0];
        var picture = Resources.Load<Picture>(path);
        // Each fills the screen, so it is kept only while something shows it.
        Resources.GiveBack(typeof(Picture), path);
        return picture;
    }

    /// <param name="emblems">In any order; the last one of each kind counts.</param>
    public static void SetGuildEmblem(List<int> emblems, TextureWidget? icon, TextureWidget? frame, TextureWidget? territory)
    {
        SetGuildEmblem(
            Last(GUILD_EMBLEM_TYPE.Icon),
            icon,
            Last(GUILD_EMBLEM_TYPE.Frame),
            frame,
            Last(GUILD_EMBLEM_TYPE.Dominion),
            territory
        );

        // An id without a row matches no kind and is passed over. With two icons in the list the
        // later one wins; a kind that is absent gives 0, which the other overload takes as "none".
        int Last(GUILD_EMBLEM_TYPE type) => emblems.LastOrDefault(id => Tables.GetGuildEmblemTable(id)?.emblem_type == (int)type);
    }

    /// <summary>Stops at an icon or frame that isn't known: half a crest is worse than the old one.</summary>
    public static void SetGuildEmblem(
        int iconID,
        TextureWidget? icon,
        int frameID,
        TextureWidget? frame,
        int territoryID,
        TextureWidget? territory
    )
    {
        // The icon goes first, so an unknown icon returns before frame and territory are touched.
        foreach (var (id, widget) in ((int, TextureWidget?)[])[(iconID, icon), (frameID, frame)])
        {
            // An id of 0 or a missing widget only skips this part and keeps its present picture;
            // it doesn't end the method as an unknown id does.
            if (id == 0 || !widget.Lives())
                continue;
            if (Emblem(id) is not { } picture)
                return;
            widget.Picture = picture;
        }
        if (!territory.Lives())
            return;
        // Unlike icon and frame, a territory of 0 or one without a picture hides its widget, since
        // a guild may have none.
        var mark = territoryID == 0 ? null : Emblem(territoryID);
        territory.Object.SetActive(mark != null);
        if (mark != null)
            territory.Picture = mark;

        static Picture? Emblem(int id) => GetPicture(Tables.GetGuildEmblemTable(id)?.emblem_icon ?? 0);
    }

    public static void SetGuildDominionLeagueMark(int league, Label? label, Sprite? icon, Sprite? number)
    {
        if (Tables.GetDominionLeagueTable(league) is not { } row)
            return;
        if (label.Lives())
            label.Text = Tables.GetGameStringTableText(row.ui_string);
        Show(row.icon_id, icon);
        Show(row.icon_id_2, number);

        static void Show(int image, Sprite? sprite)
        {
            // Checked for each sprite by itself, so a missing number image doesn't keep the icon
            // from being set. The sprite without an image keeps its picture and visibility.
            if (!sprite.Lives() || Tables.GetGameImgTable(image) is not { } found)
                return;
            found.SettingSpriteImg(sprite);
            sprite.Object.SetActive(true);
        }
    }

    /// <summary>
    /// The leader has no case of its own: it shares the last one with all slots not named here.
    /// </summary>
    public static string GetTacticsUnitTeamSlotIconName(ETeamSlotType slot) =>
        slot switch
        {
            ETeamSlotType.TeamSlot_Secondary_1 => "UI_PvP_Icon(SubHero1)",
            ETeamSlotType.TeamSlot_Secondary_2 => "UI_PvP_Icon(SubHero2)",
            ETeamSlotType.TeamSlot_TagForLeader => "UI_PvP_Icon(TagHero)",
            _ => "UI_Ingame_Unit (LeaderIcon)",
        };

    /// <summary>
    /// Here the leader is named, and other slots look up text 0 instead of passing for a leader.
    /// </summary>
    public static string GetTacticsUnitName(ETeamSlotType slot) =>
        Tables.GetGameStringTableText(
            slot switch
            {
                ETeamSlotType.TeamSlot_Leader => TextKey.Tactics_Unit_Leader,
                ETeamSlotType.TeamSlot_Secondary_1 => TextKey.Tactics_Unit_Secondary1,
                ETeamSlotType.TeamSlot_Secondary_2 => TextKey.Tactics_Unit_Secondary2,
                ETeamSlotType.TeamSlot_TagForLeader => TextKey.Tactics_Unit_TagLeader,
                _ => 0,
            }
        );

    /// <summary>
    /// The array has 13 texts, so condition 12 is the last with one, and 13 gives an empty text.
    /// </summary>
    public static string GetSkillUseConditionTypeText(SkillUseConditionType condition) =>
        (int)condition < skillUseConditions.Length ? Tables.GetGameStringTableText(skillUseConditions[(int)condition]) : "";

    /// <summary>Versus teams come in tens: a plain one, and one for each of five leagues.</summary>
    public static string GetPVPTeamText(eTeamType team) =>
        (int)team % 10 > 5
            ? ""
            : Tables.GetGameStringTableText(
                ((int)team / 10) switch
                {
                    2 => TextKey.Tactics_AttackTeam_1,
                    3 => TextKey.DefenseTeam,
                    4 => TextKey.Tactics_AttackTeam_2,
                    5 => TextKey.Tactics_AttackTeam_3,
                    _ => 0,
                }
            );

    /// <summary>The team that defends where this one attacks; 0 for teams that fight elsewhere.</summary>
    public static eTeamType GetPVPDefenseTeamType(eTeamType team) =>
        (int)team is >= 20 and < 60 && (int)team % 10 <= 5 ? eTeamType.PVP_DEFENSE + (byte)((int)team % 10) : 0;
}
