/*
 * Fills a gallery tab with one slot for each hero picture, ordered by line_up. A slot finds out
 * when it is made whether the player has a hero that belongs to the picture, and a touch then
 * opens the popup or tells why it stays shut. Each Init makes the slots anew, which is when a hero
 * gained since then is noticed.
 */
using Kestrin.Client.UnitBook;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Gallery;

/// <summary>The gallery's pictures of single heroes.</summary>
public sealed class GalleryBookHeroIllustCtrl : BookListPage<GalleryHeroIllustSlot>
{
    protected override void Init() =>
        MakeSlots(Tables.GetGalleryUnitIllust().OrderBy(row => row.line_up), i => $"{i:0000}", (slot, row) => slot.MakeSlot(row));
}

public sealed class GalleryHeroIllustSlot : UIBaseCtrl
{
    const float UnmetBrightness = 128 / 255f;

    public TextureWidget thumbnailTexture;
    public Label titleLabel;
    public Button selectBtn;

    UTable_GalleryUnitIllust galleryUnitIllustTable = new();

    public bool hasUnit { get; private set; }

    /// <summary>
    /// Takes precedence over hasUnit: with 0 the title says that the picture is to be updated, and
    /// a touch brings a message even to a player who has the hero.
    /// </summary>
    bool IsPainted => galleryUnitIllustTable.open_ox != 0;

    public void MakeSlot(UTable_GalleryUnitIllust row)
    {
        galleryUnitIllustTable = row;
        var account = Player.netPlayerData;
        // One hero from the row's list is enough, and one that still counts as new will do. An
        // empty list gives false.
        hasUnit = row.GetCollectUnitIDs().Exists(id => account.IsAcquiredUnit(id) || account.IsNewUnit(id));
        selectBtn.Clicked.Set(OnBtnSelect);
        thumbnailTexture.Picture = Tables.GetGameImgTable(row.thumbnail_img)?.GetImgTexture();
        if (IsPainted)
            thumbnailTexture.Color = hasUnit ? Color.White : new Color(UnmetBrightness, UnmetBrightness, UnmetBrightness, 1);
        titleLabel.Text = Tables.GetGameStringTableText(IsPainted ? row.collect_unit_title_string : TextKey.To_Be_Updated);
    }

    public void OnBtnSelect()
    {
        if (!IsPainted)
            UISystemDialog.ShowSlideMessage(TextKey.To_Be_Updated_Hero_Cannot_See_Illust);
        else if (!hasUnit)
            UISystemDialog.ShowSlideMessage(TextKey.Not_Get_Hero_Cannot_See_Illust);
        else
            World.Find<PopupCtrl>()?.OpenWindow(PopupCtrl.POPUP_TYPE.HeroIllust, galleryUnitIllustTable.id);
    }
}
