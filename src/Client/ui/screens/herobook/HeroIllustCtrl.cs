/*
 * Shows a hero's picture over the whole screen and lets the player drag, pinch and turn it and
 * change what lies behind. MakeContent readies an opened copy: it registers the popup, finds the
 * row, switches multi-touch on, wires the dragging and fills pictures and labels. From then on
 * OnFrame handles the pinch, the toggles lead to SetBG, and the turn button lays all out from
 * arrangements. Multi-touch belongs to the UI camera and not to this object, so it has to be
 * switched off again when the popup goes.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HeroBook;

/// <summary>A hero's picture over the whole screen, to be moved, zoomed and turned. Each opening is a copy of its template.</summary>
public sealed class HeroIllustCtrl : UIBasePopupCtrl
{
    public enum BG_TYPE
    {
        Region,
        Summon,
        White,
        Black,
    }

    /// <summary>
    /// The values serve as indexes into arrangements, so both must keep the same order.
    /// </summary>
    public enum Orientation_TYPE
    {
        Landscape,
        Portrait,
    }

    const int WhiteImage = 76021,
        BlackImage = 76022;

    /// <summary>Where the controls stand, how all is turned, and how large the background is.</summary>
    sealed record Arrangement(
        Vector3 TurnButton,
        Vector3 CloseButton,
        Vector3 Left,
        Vector3 Right,
        float Angle,
        Vector2 Background
    );

    /// <summary>
    /// The second background is 2600 by 1580 because it is turned by 90 degrees, after which it
    /// covers 1580 across and 2600 upwards.
    /// </summary>
    static readonly Arrangement[] arrangements =
    [
        new(new(530, 320, 0), new(598.3f, 319.9f, 0), new(-639, 0, 0), new(639, 0, 0), 0, new(1580, 960)),
        new(new(-585, 251.7f, 0), new(-585, 320, 0), new(150, -371, 0), new(303, 365, 0), 90, new(2600, 1580)),
    ];

    public SceneObject anchorLObj,
        anchorRObj,
        orientationBtn,
        closeBtn;
    public TextureWidget characterTexture,
        bgTexture;
    public Label nameLabel,
        cvLabel;
    public Preview.UIDraggableUnits touchBtn;
    public float dragSpeed = 1,
        zoomSpeed = 1;

    /// <summary>The smallest and the largest scale.</summary>
    public Vector2 zoomBounds = new(0.7f, 3);

    UTable_GalleryUnitIllust? galleryUnitIllustTable;
    /// <summary>
    /// Begins as Landscape, the enum's zero value. MakeContent doesn't apply it, so the template
    /// has to be laid out that way, and the first press turns to Portrait.
    /// </summary>
    Orientation_TYPE orientationType;
    bool isHideObjs;

    /// <summary>A picture that the table lacks closes the popup, which would else cover the screen with nothing.</summary>
    public void MakeContent(int id)
    {
        // Comes before the lookup, so that CloseWindow has an id to release if the row is missing.
        SetActivePopupID();
        galleryUnitIllustTable = Tables.GetGalleryUnitIllust(id);
        if (galleryUnitIllustTable is not { } row)
        {
            CloseWindow();
            return;
        }
        UGameStatices.UiCameraMulitTouch(true);
        // The position is in the parent's space, so a drag moves the picture equally far whatever
        // its own zoom or turn.
        touchBtn.onDraggable = delta => characterTexture.Transform.LocalPosition += new Vector3(delta * dragSpeed, 0);
        characterTexture.Picture = Tables.GetGameImgTable(row.illust_unit_img)?.GetImgTexture();
        SetBG(BG_TYPE.Region);
        nameLabel.Text = Tables.GetUnitTable(row.collect_unit_id_1)?.GetUnitName() ?? "";
        cvLabel.Text = Tables.GetGameStringTableText(row.actress_string);
    }

    public void OnToggleRegion() => OnToggleBG(BG_TYPE.Region);

    public void OnToggleSummon() => OnToggleBG(BG_TYPE.Summon);

    public void OnToggleWhite() => OnToggleBG(BG_TYPE.White);

    public void OnToggleBlack() => OnToggleBG(BG_TYPE.Black);

    void OnToggleBG(BG_TYPE type)
    {
        // Acts only if the current toggle is now on, so one that is being switched off can't put
        // its background over the new one.
        if (Toggle.Current?.Value == true)
            SetBG(type);
    }

    void SetBG(BG_TYPE type)
    {
        var image = type switch
        {
            BG_TYPE.Region => galleryUnitIllustTable?.illust_bg_img_01,
            BG_TYPE.Summon => galleryUnitIllustTable?.illust_bg_img_02,
            BG_TYPE.White => WhiteImage,
            _ => BlackImage,
        };
        // Without an image id, 0 is looked up. If no row is found, the background stays as it was.
        if (Tables.GetGameImgTable(image ?? 0) is { } row)
            bgTexture.Picture = row.GetImgTexture();
    }

    public override void OnFrame()
    {
        // Matches exactly two touches, so a third finger halts the zoom.
        if (Input.Touches is not [var first, var second])
            return;
        // X can stand for all the axes, since the next line sets them equal. From scale 1 at speed
        // 1, a ClosedBy of 0.2 gives 0.8, while 0.5 would give 0.5 and is held at 0.7. A negative
        // value enlarges.
        var scale = characterTexture.Transform.LocalScale.X - zoomSpeed * Preview.UIDraggableUnits.ClosedBy(first, second);
        characterTexture.Transform.LocalScale = new Vector3(Math.Clamp(scale, zoomBounds.X, zoomBounds.Y));
    }

    public void OnBtnOrientation() =>
        SetOrientation(orientationType == Orientation_TYPE.Landscape ? Orientation_TYPE.Portrait : Orientation_TYPE.Landscape);

    void SetOrientation(Orientation_TYPE type)
    {
        orientationType = type;
        var places = arrangements[(int)type];
        orientationBtn.Transform.LocalPosition = places.TurnButton;
        closeBtn.Transform.LocalPosition = places.CloseButton;
        anchorLObj.Transform.LocalPosition = places.Left;
        anchorRObj.Transform.LocalPosition = places.Right;
        // The two buttons aren't in this list: they are moved but keep their angle.
        foreach (var turned in (SceneObject[])[anchorLObj, anchorRObj, characterTexture.Object, bgTexture.Object])
            turned.Transform.LocalAngles = new Vector3(0, 0, places.Angle);
        bgTexture.Size = places.Background;
    }

    /// <summary>Hides the controls, or shows them again.</summary>
    public void OnBtnTouch()
    {
        isHideObjs = !isHideObjs;
        foreach (var control in (SceneObject[])[orientationBtn, closeBtn, anchorLObj, anchorRObj])
            control.SetActive(!isHideObjs);
    }

    public override void CloseWindow()
    {
        // Released before Destroy, so that OnDestroyed no longer takes this popup for the active
        // one and leaves multi-touch alone.
        SetReleasePoupID();
        UGameStatices.UiCameraMulitTouch(false);
        World.Destroy(Object);
    }

    /// <summary>The popup may also go with its screen.</summary>
    public override void OnDestroyed()
    {
        // Covers the way out that doesn't pass through CloseWindow. After CloseWindow the setting
        // is already off, and another popup may have switched it on since.
        if (IsActivePopup())
            UGameStatices.UiCameraMulitTouch(false);
        base.OnDestroyed();
    }
}
