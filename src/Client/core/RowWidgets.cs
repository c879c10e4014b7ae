/*
 * Turns the ids in table rows into pictures, texts, colours and counts on widgets, through
 * extension members grouped by row type. These mainly choose a column and pass it to the private
 * helpers on CSVData near the end, which look up the image or text in the row's own Tables and
 * load pictures with UResourceDelegator. A sprite takes a named piece of an atlas while a texture
 * widget takes a whole picture, so the helper Show is overloaded by widget. The class holds no
 * state; what a call changes is the widgets passed to it.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Shows on widgets what table rows name. A picture that is missing leaves the widget as it is.</summary>
public static class RowWidgets
{
    // First pictures of the battle styles, outside battles and in popups.
    const int StyleIcon = 3451,
        StyleIconInPopup = 3478;

    /// <summary>Of the small star's picture, which a grade sprite repeats.</summary>
    const int StarWidth = 26;

    extension(UTable_GameImage image)
    {
        // The column atlas serves both kinds of image: here its path is loaded as an atlas, in
        // GetImgTexture as a single picture, so the caller has to know which of them the row
        // means.
        public Atlas? GetImgAtlas() => UResourceDelegator.LoadResource<Atlas>(image.atlas);

        public Picture? GetImgTexture() => UResourceDelegator.LoadResource<Picture>(image.atlas);

        public void SettingSpriteImg(Sprite? sprite)
        {
            if (sprite != null)
                sprite.Source = new SpriteSource(image.GetImgAtlas(), image.sprite);
        }
    }

    extension(UTable_Item item)
    {
        public void SetItemIcon(Sprite? sprite) => item.Show(item.icon_id, sprite);
    }

    extension(UTable_Unit unit)
    {
        public Picture? GetUnitIconTexture() => unit.Texture(unit.icon_id);

        // The style is an offset from the first picture's id: battle_type 2 gives 3451 + 2 = 3453,
        // and in the popup version 3478 + 2 = 3480.
        public SpriteSource GetBattleTypeIcon() => unit.Sprite(StyleIcon + unit.battle_type);

        public void GetBattleTypeIcon(Sprite? sprite) => unit.Show(StyleIcon + unit.battle_type, sprite);

        public void SetBattleTypeIconPopup(Sprite? sprite) => unit.Show(StyleIconInPopup + unit.battle_type, sprite);

        public SpriteSource GetCountryIcon() => unit.Sprite(unit.GetCountryImageID());

        // A group that has no case here gets the Kestrin colour.
        public Color GetCountryColor() =>
            (ERealmType)unit.unit_group switch
            {
                ERealmType.Selvas => Palette.Selvas,
                ERealmType.MyersKingdom => Palette.Myers,
                ERealmType.Inua => Palette.Inua,
                ERealmType.JinEmpire => Palette.Jin,
                ERealmType.TragarUnion => Palette.Traga,
                ERealmType.UnderCity => Palette.UnderCity,
                _ => Palette.Kestrin,
            };

        // Either widget may be null. The label is also switched on, while the badge only gets its
        // picture.
        public void SetUnitCountry(Sprite? badge, Label? name)
        {
            unit.Show(unit.GetCountryImageID(), badge);
            if (name == null)
                return;
            name.Text = unit.GetCountryName();
            name.Object.SetActive(true);
        }
    }

    extension(UTable_RemoteSkill skill)
    {
        public SpriteSource GetSkillIcon() => skill.Sprite(skill.icon_id);

        public Picture? GetSkillTexture() => skill.Texture(skill.icon_id);
    }

    extension(UTable_PassiveSkill skill)
    {
        public void SetLeaderSkillIcon(Sprite? sprite) => skill.Show(skill.icon_id, sprite);
    }

    extension(UTable_OrbTable orb)
    {
        public SpriteSource GetOrbIcon() => orb.Sprite(orb.in_icon_id);

        // Sets both pictures before sizing, because MakePixelPerfect fits the inner sprite to the
        // picture it has at that moment. The grade sprite is widened rather than given another
        // picture: grade 3 gives 3 × 26 = 78, three stars side by side.
        public void SetOrbAndEmblemImg(Sprite inside, Sprite outside, Sprite? grade = null)
        {
            orb.Show(orb.out_icon_id, outside);
            orb.Show(orb.in_icon_id, inside);
            inside.MakePixelPerfect();
            orb.SetIconRotate(inside, outside);
            // From slot 5 on the inner picture is moved to its parent's origin; for lower slots it
            // keeps the position it has.
            if (orb.slot >= 5)
                inside.Transform.LocalPosition = Vector3.Zero;
            inside.Depth = outside.Depth + 1;
            if (grade != null)
                grade.Width = orb.grade * StarWidth;
        }

        /// <summary>The frame turns with the slot, the picture in it stays upright.</summary>
        public void SetIconRotate(Sprite inside, Sprite outside)
        {
            // For a slot outside 1 to 8 both rotations stay as they are.
            if (orb.slot is < 1 or > 8)
                return;
            // Slots 1 to 4 give 0 to 3 quarter turns, slots 5 to 8 give 1, 2, 3 and 0. Slot 3
            // therefore turns the frame by -180 degrees, slot 5 by -90, and slot 8 not at all.
            var quarters = orb.slot <= 4 ? orb.slot - 1 : (orb.slot - 4) % 4;
            outside.Transform.LocalRotation = Angles.Turn(0, 0, -90 * quarters);
            inside.Transform.LocalRotation = Quaternion.Identity;
        }
    }

    extension(UTable_OrbSetTable set)
    {
        public SpriteSource GetOrbSetIcon() => set.Sprite(set.img_id);
    }

    extension(UTable_StageEnter stage)
    {
        public SpriteSource GetBossIcon() => stage.Sprite(stage.boss_icon_id);

        // A missing grade row and a grade row without an icon both come out as 0 and clear the
        // sprite's name. An id that is set but has no image row leaves the sprite unchanged.
        [Obsolete(Uncalled.SoFar)]
        public void SetStageGradeImg(Sprite sprite)
        {
            var icon = stage.Tables.GetStageGradeTable(stage.stage_grade)?.icon_id ?? 0;
            if (icon == 0)
                sprite.SpriteName = "";
            else
                stage.Show(icon, sprite);
        }
    }

    extension(UTable_PuzzleBlock block)
    {
        public void UpdateBlockIcon(Sprite? sprite) => block.Show(block.icon_id, sprite);
    }

    extension(UTable_ChronicleStory story)
    {
        public void UpdateTitle(Label label) => story.Say(story.title_text_id, label);

        public void UpdateSubTitle(Label label) => story.Say(story.sub_title_text_id, label);

        public void UpdateUnlockText(Label label) => story.Say(story.unlock_text_id, label);

        public void UpdateDesc(Label label) => story.Say(story.desc_text_id, label);

        public void UpdateThumnail(TextureWidget texture) => story.Show(story.thumnail_id, texture);
    }

    extension(UTable_GalleryBGM music)
    {
        public void UpdateTitle(Label label) => music.Say(music.bgm_string, label);
    }

    extension(UTable_GalleryIllust picture)
    {
        public void UpdateThumbnail(TextureWidget texture) => picture.Show(picture.thumbnail_img, texture);

        public void UpdateDesc(Label label) => picture.Say(picture.illust_title_string, label);
    }

    extension(UTable_ContentsLock locked)
    {
        // All or nothing: when the row doesn't use the picture popup, or one of the three widgets
        // is missing, none of them is touched.
        public void SetImgPopup(TextureWidget? texture, Label? title, Label? description)
        {
            if (locked.use_img_popup == 0 || texture == null || title == null || description == null)
                return;
            locked.Say(locked.img_popup_title_text_id, title);
            locked.Say(locked.img_popup_desc_text_id, description);
            locked.Show(locked.img_resource_id, texture);
        }
    }

    extension(UTable_GroupCollectReward reward)
    {
        public void UpdateDesc(Label label) => reward.Say(reward.group_collect_condition_string, label);

        public void UpdateRewardCount(Label? label) => Count(reward.group_collect_reward_count, label);

        public void UpdateItem(Sprite sprite, TextureWidget texture) =>
            reward.ShowReward(reward.group_collect_reward_type, reward.group_collect_reward_id, sprite, texture);
    }

    extension(UTable_UnitCollectReward reward)
    {
        public void UpdateTitle(Label label) => reward.Say(reward.collect_unit_title_string, label);

        public void UpdateSubTitle(Label label) => reward.Say(reward.collect_unit_subtitle_string, label);

        public void UpdateRewardCount(Label? label) => Count(reward.unit_collect_reward_count, label);

        public void UpdateRewardIcon(Sprite sprite, TextureWidget texture) =>
            reward.ShowReward(reward.unit_collect_reward_type, reward.unit_collect_reward_id, sprite, texture);
    }

    extension(UTable_UnitGradeReward reward)
    {
        public void UpdateRewardDesc(Label label) => reward.Say(reward.grade_string, label);

        public void UpdateRewardCount(Label? label) => Count(reward.grade_reward_count, label);

        // Stars, not the number in unit_grade, picks the awakened or the normal drawing; with
        // another value the sprite stays unchanged.
        public void UpdateRewardStar(Sprite sprite)
        {
            if (reward.Stars == UTable_UnitGradeReward.GradeType.Awakened)
                UGameStatices.SetUnitGradeAwaken(reward.unit_grade, sprite, UGameDefine.GRADE_WIDTH_TYPE.Big);
            else if (reward.Stars == UTable_UnitGradeReward.GradeType.Normal)
                UGameStatices.SetUnitGradeNormal(reward.unit_grade, sprite, UGameDefine.GRADE_WIDTH_TYPE.Big);
        }

        public void UpdateRewardIcon(Sprite sprite, TextureWidget texture) =>
            reward.ShowReward(reward.grade_reward_type, reward.grade_reward_id, sprite, texture);
    }

    /// <summary>
    /// The page's own flag is enough to hide the hero; otherwise the local player is asked. Without
    /// a local player only the flag counts.
    /// </summary>
    extension(UTable_UnitBook page)
    {
        /// <summary>Not in the book: for everybody, or because the server keeps the hero back.</summary>
        public bool IsHideUnit() => page.unit_hide == 1 || World.Find<ULocalPlayer>()?.IsLockUnitTableData(page.id) == true;
    }

    extension(CSVData row)
    {
        UTable_GameImage? Image(int id) => row.Tables.GetGameImgTable(id);

        Picture? Texture(int id) => row.Image(id)?.GetImgTexture();

        // Unlike Show, this gives an empty source when there is no image row, so a caller that
        // assigns the result blanks its sprite.
        SpriteSource Sprite(int id) => row.Image(id) is { } image ? new(image.GetImgAtlas(), image.sprite) : new(null, "");

        void Show(int id, Sprite? sprite) => row.Image(id)?.SettingSpriteImg(sprite);

        void Show(int id, TextureWidget texture)
        {
            if (row.Texture(id) is { } picture)
                texture.Picture = picture;
        }

        void Say(int text, Label label) => label.Text = row.Tables.GetGameStringTableText(text);

        /// <summary>Shows the reward on the widget that fits its picture, and hides the other.</summary>
        void ShowReward(int type, int id, Sprite sprite, TextureWidget texture)
        {
            // Only items and units have a picture here. A missing item or unit row asks for image
            // 0, and other types give no image.
            var image = type switch
            {
                (int)eTableType.ITEM => row.Image(row.Tables.GetItemTable(id)?.icon_id ?? 0),
                (int)eTableType.UNIT => row.Image(row.Tables.GetUnitTable(id)?.icon_id ?? 0),
                _ => null,
            };
            // Both widgets are switched on each call, since a reused pair may last have shown the
            // other kind. Without an image both comparisons are false and both widgets are hidden.
            sprite.Object.SetActive(image?.type == UGameDefine.EImageType.Sprite);
            texture.Object.SetActive(image?.type == UGameDefine.EImageType.Texture);
            if (image?.type == UGameDefine.EImageType.Sprite)
                image.SettingSpriteImg(sprite);
            else if (image?.GetImgTexture() is { } picture)
                texture.Picture = picture;
        }
    }

    /// <summary>
    /// Groups thousands as the current culture does: 1500 becomes "x1,500" in English. A null label
    /// is passed over.
    /// </summary>
    static void Count(int count, Label? label) => label?.Text = $"x{count:N0}";
}
