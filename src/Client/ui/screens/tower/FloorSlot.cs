/*
 * Fills one row of the floor column and keeps its look in step with progress and the player's
 * choice. FloorCtrl calls MakeSlot, which loads the stage's row and works out currentState before
 * the steps that read them. From then on currentState keeps what progress says, while
 * currentEffectState follows the choice made through SetSelectSlotView and drives only the lights.
 * UITowerFloorItem is a separate small tile, filled by OnSetUnlock from the stage id in
 * floorTableID.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.InfinityTower.FloorCtrl;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.InfinityTower;

/// <summary>A floor of the tower: its room at the left, and at the right what it costs and gives.</summary>
public sealed class FloorSlot : UIBaseCtrl
{
    const int GoldImage = 16023;

    /// <summary>Each floor that is a multiple of this has the second style.</summary>
    const int Landing = 10;

    /// <summary>The light of a cleared floor, that of the chosen one, and the sparks of choosing.</summary>
    public SceneObject preEffectRed,
        preEffectBlue,
        preEffectChange;
    public SceneObject effectRoot;

    /// <summary>The tower's foot and roof.</summary>
    public SceneObject lowFloor,
        highFloor;
    public SceneObject lockMark,
        currentMark,
        clearMark,
        firstMark,
        repeatMark,
        selectMark;

    /// <summary>Tutorials find the floor by this object's name.</summary>
    public SceneObject tutorialName;
    public SceneObject[] floorBGStyle;
    public Sprite[] slotBG;
    public int cardHeight = 108,
        chosenCardHeight = 124;

    /// <summary>From the first floor up, each as its name says.</summary>
    public Picture[] rooms;
    public TextureWidget roomTexture,
        bossTexture;

    public SceneObject firstUnitIconRoot;
    public TextureWidget firstUnitIconTexture;
    public Sprite firstItemIconSprite,
        repeatItemIconSprite;
    public Label firstItemCountLabel,
        repeatItemCountLabel,
        floorLabel,
        enterFloorLabel,
        staminaCountLabel;
    public Button enterBtn,
        repeatBtn,
        floorSelectBtn,
        firstBtn;

    /// <summary>
    /// Which light burns. It parts from currentState once the player chooses: a chosen cleared
    /// floor counts as NowTry here, an open floor not chosen as Clear.
    /// </summary>
    STATE currentEffectState;
    /// <summary>
    /// The first two are made once and then switched on and off; spawnedEffect is made anew for
    /// each burst of sparks.
    /// </summary>
    SceneObject? spwanRed,
        spwanBlue,
        spawnedEffect;

    /// <summary>The floor's stage.</summary>
    public UTable_StageAttribute StageAttributeTable { get; set; } = null!;
    public STATE currentState { get; private set; }
    public int floor { get; private set; }
    /// <summary>
    /// Worked out by SetStaminaCount; FloorCtrl and the main screen take the cost from here when
    /// the floor is entered or restored.
    /// </summary>
    public int NeedStaminaCount { get; private set; }
    public bool IsOpen => currentState != STATE.Lock;

    public void MakeSlot(int inFloor)
    {
        // The order matters: the floor and its table come first, then SetState, since the
        // background, marks, lights and size all depend on currentState.
        floor = inFloor;
        SetLocalTable(inFloor);
        var stage = Tables.GetStageEnterTable(StageAttributeTable.stage_id)!;
        SetState();
        SetBgStyle(stage);
        SetFloorState();
        SetEffect();
        SetFirstItem(stage);
        SetRepeatItem();
        SetFloor();
        SetEnterFloorName(stage);
        SetStaminaCount();
        // The floor to try starts enlarged; FloorCtrl may choose another one afterwards.
        AdjustScale(currentState == STATE.NowTry);
        enterBtn.Name = $"enterBtn{floor}";
    }

    /// <summary>
    /// SpawnEffect may still be waiting to destroy its sparks when the slot is switched off.
    /// </summary>
    public override void OnDisabled() => World.Destroy(spawnedEffect);

    /// <summary>
    /// The stage must have a row, as the steps after this read it without a check.
    /// </summary>
    void SetLocalTable(int inFloor) => StageAttributeTable = Tables.GetStageAttributeTable(Floors.StageOf(inFloor))!;

    void SetStaminaCount()
    {
        NeedStaminaCount = Floors.CostOf(StageAttributeTable.stage_id);
        staminaCountLabel.Text = $"{NeedStaminaCount}";
    }

    void SetFloor() => floorLabel.Text = Floors.NameOf(floor);

    void SetEnterFloorName(UTable_StageEnter stage) =>
        enterFloorLabel.Text = Text(Tables.GetStageScene(stage.id)!.stage_ui_string);

    void SetState()
    {
        // With 12 floors cleared, 1 to 12 are Clear, 13 is NowTry and 14 upwards are Lock. With
        // none cleared, floor 1 is NowTry.
        var currentTryFloor = Floors.Cleared + 1;
        currentState =
            floor < currentTryFloor ? STATE.Clear
            : floor == currentTryFloor ? STATE.NowTry
            : STATE.Lock;
        currentEffectState = currentState;
    }

    void SetBgStyle(UTable_StageEnter stage)
    {
        // Floors 10, 20, 30 and so on show style 1, the others style 0.
        ShowOnly(floorBGStyle, floor % Landing == 0 ? 1 : 0);
        lowFloor.SetActive(floor == 1);
        highFloor.SetActive(floor == Floors.Count);
        // The rooms repeat from the bottom: with 4 pictures, floors 1 and 5 both show the first.
        // The array needs at least one picture.
        roomTexture.Picture = rooms[(floor - 1) % rooms.Length];
        // The boss's picture is set only on the floor to try, and only if the stage's monster has
        // a row.
        if (currentState == STATE.NowTry && Tables.GetMonsterTable(stage.boss_mon_id) is { } boss)
            bossTexture.Picture = Tables.GetUnitTable(boss.unit_id)?.GetUnitIconTexture();
    }

    void SetFloorState()
    {
        lockMark.SetActive(!IsOpen);
        enterBtn.Object.SetActive(IsOpen);
        enterBtn.NormalSprite = currentState == STATE.NowTry ? "button-primary-normal" : "button-secondary-normal";
        currentMark.SetActive(currentState == STATE.NowTry);
        clearMark.SetActive(currentState == STATE.Clear);
        repeatMark.SetActive(currentState == STATE.Clear);
        // A locked floor shows its first reward too; only a cleared one changes to the repeat
        // reward.
        firstMark.SetActive(currentState != STATE.Clear);
    }

    void SetEffect()
    {
        // SetEffect runs again at each choice, so the lights are made only if they are missing. A
        // locked floor has both of them switched off.
        spwanRed ??= UGameStatices.AddWidgetChild(effectRoot, preEffectRed);
        spwanBlue ??= UGameStatices.AddWidgetChild(effectRoot, preEffectBlue);
        spwanRed.SetActive(currentEffectState == STATE.Clear);
        spwanBlue.SetActive(currentEffectState == STATE.NowTry);
    }

    void SetFirstItem(UTable_StageEnter stage)
    {
        firstItemCountLabel.Text = Text(stage.reward_icon_1_note);
        // The reward's image is either a texture or a sprite, each with its own widget. Without a
        // row for the image neither widget gets a picture.
        var image = Tables.GetGameImgTable(stage.reward_icon_1_id);
        firstUnitIconRoot.SetActive(image?.type == UGameDefine.EImageType.Texture);
        firstItemIconSprite.SpriteName = "";
        if (image?.type == UGameDefine.EImageType.Texture)
            firstUnitIconTexture.Picture = image.GetImgTexture();
        else
            image?.SettingSpriteImg(firstItemIconSprite);
    }

    void SetRepeatItem()
    {
        UGameStatices.SetImage(GoldImage, repeatItemIconSprite);
        repeatItemCountLabel.Text = $"x{StageAttributeTable.gold_max:N0}";
    }

    void AdjustScale(bool isChosen)
    {
        selectMark.SetActive(isChosen);
        // The enlarged scale is read from selectMark as it stands in the scene, so resizing that
        // mark also resizes the reward marks of a chosen floor.
        var scale = isChosen ? selectMark.Transform.LocalScale : Vector3.One;
        firstMark.Transform.LocalScale = scale;
        repeatMark.Transform.LocalScale = scale;
        foreach (var card in slotBG)
            card.Height = isChosen ? chosenCardHeight : cardHeight;
    }

    public void SetSelectSlotView(bool isShow)
    {
        AdjustScale(isShow);
        if (!IsOpen)
            return;
        // Must be tested before currentEffectState changes below: sparks fly only when the floor
        // wasn't the lit one, so choosing the same floor twice shows them once.
        if (isShow && currentEffectState != STATE.NowTry)
            RestartTask(nameof(SpawnEffect));
        // currentState is left alone, so the marks and IsOpen still follow progress.
        currentEffectState = isShow ? STATE.NowTry : STATE.Clear;
        SetEffect();
    }

    IEnumerator SpawnEffect()
    {
        // A restart can cut the earlier run off before its last line, so its sparks are removed
        // here first.
        World.Destroy(spawnedEffect);
        spawnedEffect = UGameStatices.AddWidgetChild(effectRoot, preEffectChange);
        yield return null;
        yield return Wait.Until(() => UGameStatices.IsShutdownEffect(spawnedEffect));
        World.Destroy(spawnedEffect);
    }
}

/// <summary>A floor as a small tile: its number and its first reward.</summary>
public sealed class UITowerFloorItem : Component
{
    public Label? label_FloorNumber;
    public Sprite? icon_RewardItem,
        mark_RewardComplete;
    public SceneObject? lockBG;
    /// <summary>
    /// A stage id, not a floor number; Floors.Of turns it into the number shown. It must be set
    /// before OnSetUnlock.
    /// </summary>
    public int floorTableID;

    public Action? onClick { get; set; }

    /// <summary>
    /// A locked tile gets only its cover; the number, reward and mark stay as they were.
    /// </summary>
    public void OnSetUnlock(bool isUnlock, bool isClear)
    {
        lockBG?.SetActive(!isUnlock);
        if (!isUnlock)
            return;
        label_FloorNumber?.Text = $"{Floors.Of(floorTableID)}";
        icon_RewardItem?.SpriteName = "";
        UGameStatices.SetImage(Tables.GetStageEnterTable(floorTableID)?.reward_icon_1_id ?? 0, icon_RewardItem);
        mark_RewardComplete?.Object.SetActive(isClear);
    }

    public void OnClick() => onClick?.Invoke();
}
