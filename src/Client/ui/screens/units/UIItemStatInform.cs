using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>One thing that the player gets: an item, a hero or an orb, with its amount.</summary>
public sealed class UIItemStatInform : UIBaseCtrl
{
    /// <summary>Items and most pieces; heroes have portraits.</summary>
    public Sprite itemSprite;
    public TextureWidget unitTexture;
    public Sprite? orbOutsideSprite,
        orbInsideSprite;
    public Label? itemName,
        itemCountValue;

    public void SetItemStat(eTableType type, int inTableID, int inItemCount)
    {
        Init();
        switch (type)
        {
            case eTableType.ITEM when Tables.GetItemTable(inTableID) is { } item:
                ShowPicture(item.icon_id);
                Write(itemName, Tables.GetGameStringTableText(item.ui_string));
                break;
            case eTableType.UNIT when Tables.GetUnitTable(inTableID) is { } unit:
                ShowPicture(unit.icon_id);
                Write(itemName, Tables.GetGameStringTableText(unit.ui_string));
                break;
            case eTableType.ORB
                when Tables.GetOrbTable(inTableID) is { } orb && orbInsideSprite.Lives() && orbOutsideSprite.Lives():
                orb.SetOrbAndEmblemImg(orbInsideSprite, orbOutsideSprite);
                orbInsideSprite.Object.SetActive(true);
                orbOutsideSprite.Object.SetActive(true);
                Write(itemName, orb.GetOrbName(0));
                break;
            default:
                return;
        }
        if (inItemCount > 1)
            Write(itemCountValue, $"x{inItemCount:N0}");
    }

    void Init()
    {
        foreach (var picture in (Widget?[])[itemSprite, unitTexture, orbOutsideSprite, orbInsideSprite])
            picture.Alive()?.Object.SetActive(false);
        Write(itemName, "");
        Write(itemCountValue, "");
    }

    void ShowPicture(int imageID)
    {
        if (Tables.GetGameImgTable(imageID) is not { } image)
            return;
        if (image.type == UGameDefine.EImageType.Texture)
        {
            unitTexture.Picture = image.GetImgTexture();
            unitTexture.Object.SetActive(true);
        }
        else
        {
            image.SettingSpriteImg(itemSprite);
            itemSprite.Object.SetActive(true);
        }
    }
}
