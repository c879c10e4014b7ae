using System.Numerics;
using Kestrin.Client.Orbs;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.UUnitInformationPreviewUnit;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>All that a hero's page shows: figure and realm, values, skills, gear, positions, and what other players think.</summary>
public sealed class UIUnitInformation : UIBaseCtrl
{
    public TextureWidget tex_BackGroundImg;
    public UUnitInformationPreviewUnit previewUnitModeling;
    public UIDraggableUnits uiDraggableUnits;
    public UICharacterTotalStatInform unitStatInform;
    public UIUnitSkillInform unitSkillInform;
    public EquipOrbAndEmblemCtrl equipOrbAndEmblemCtrl;
    public UIUnitInformButtonManage unitButtonManage;
    public Vector3 heroStatPosition;

    /// <summary>Well rated, middling, poorly rated.</summary>
    public SceneObject[] evaluationTypeObj;
    public Label[] evaluationPercentLabel;
    public UIUnitPositionInfo[] uiUnitPositionInfo;

    /// <summary>Stands in place of the skills of a unit that is only material, and says what it is good for.</summary>
    public SceneObject helperRoot;
    public Label helperLabel;

    UNetworkUnitData? unitData;

    UTable_Unit? Row => Tables.GetUnitTable(unitData?.unitTableID ?? 0);

    public void Init(UnitInformationCtrl inEventSender)
    {
        unitButtonManage.Init(inEventSender);
        uiDraggableUnits.onDraggable = OnDragUnitModeling;
    }

    public void SetUnitInformation(long inUnitNO)
    {
        RefleshUnitInform(inUnitNO);
        UpdateUnitRating();
        UpdateUnitPositionInfo();
        Set3DUnitModel();
        SetBackGroundImg();
    }

    /// <summary>Shows the hero's present numbers and buttons; the figure stays as it is.</summary>
    public void RefleshUnitInform(long inUnitNO)
    {
        if (Player.GetCurrentNetWorkTypeInUnitData(inUnitNO) is not { } hero)
            return;
        unitData = hero;
        var isHelper = Row?.ExclusiveType != EXCLUSIVE_TYPE.None;
        unitStatInform.SetCharacterStatByData(hero);
        unitSkillInform.SetUnitSkillInform(isHelper ? null : hero);
        helperRoot.SetActive(isHelper);
        helperLabel.Text = Tables.GetGameStringTableText(Row?.note_ui_string ?? 0);
        equipOrbAndEmblemCtrl.SetUnitOrbAndEmblem(hero);
        unitButtonManage.SetUnitButtons(hero);
    }

    public override void OnDisabled()
    {
        previewUnitModeling.DisableUnit();
        unitData = null;
    }

    void UpdateUnitRating()
    {
        HeroRating.Hide(evaluationTypeObj);
        if (Row is { ExclusiveType: EXCLUSIVE_TYPE.None } row)
            UGameProtocol.instance.Req_UnitRatingReq(
                SuccessConnectServer_UnitRating,
                FailConnectServer_UnitRating,
                row.max_level_category_id
            );
    }

    void SuccessConnectServer_UnitRating(object response)
    {
        if (this.Lives() && response is UnitRatingRes votes && votes.UnitCateID == Row?.max_level_category_id)
            SetUnitRating(votes.VoteGoodCount, votes.VoteBadCount);
    }

    void FailConnectServer_UnitRating()
    {
        if (this.Lives())
            HeroRating.Hide(evaluationTypeObj);
    }

    public void SetUnitRating(int good, int bad) => HeroRating.Show(evaluationTypeObj, evaluationPercentLabel, good, bad);

    void UpdateUnitPositionInfo()
    {
        uiUnitPositionInfo[0].Init(Row?.position_1 ?? 0);
        uiUnitPositionInfo[1].Init(Row?.position_2 ?? 0);
    }

    void SetBackGroundImg() => tex_BackGroundImg.Picture = UGameStatices.GetUnitInformBackImg((ERealmType)(Row?.unit_group ?? 0));

    /// <summary>The wish to see a hero as before its awakening holds for the player's own heroes only.</summary>
    void Set3DUnitModel()
    {
        var visual = UGameStatices.GetUnitVisualTableID(unitData, Player.currentNetworkType == EUnitNetworkType.Player);
        previewUnitModeling.LoadLobbyUnitActor(unitData?.unitTableID ?? 0, visual, OnLoadedUnitActor);
    }

    void OnLoadedUnitActor() => previewUnitModeling.PlayeAnimation(Emotion);

    public void OnClickUnit() => previewUnitModeling.Greet();

    void OnDragUnitModeling(Vector2 delta) => previewUnitModeling.Turn(delta.X);

    public void OnBtnDetail()
    {
        if (unitData != null)
            SetHeroStatPopup(heroStatPosition, unitData, isShowHorizontal: true);
    }
}

/// <summary>The four skills of a hero's page: a card that has only their widgets.</summary>
public sealed class UIUnitSkillInform : UICharacterStatInform
{
    /// <summary>Hidden without a hero.</summary>
    public void SetUnitSkillInform(UNetworkUnitData? inUnitData) => SetCharacterStatByData(inUnitData);
}

/// <summary>A badge with what a hero does in battle.</summary>
public sealed class UIUnitPositionInfo : Component
{
    /// <summary>One look for each colour that the table knows.</summary>
    public SceneObject[] main_root;
    public Label[] typeNameLabel;
    public Sprite[] typeIcon;

    /// <summary>Hidden for a position that the table lacks.</summary>
    public void Init(int inUnitPositionTableID)
    {
        var row = Tables.GetUnitPositionTable(inUnitPositionTableID);
        Object.SetActive(row != null);
        if (row == null)
            return;
        var look = Math.Clamp(row.background_color_type, 0, main_root.Length - 1);
        foreach (var (index, root) in main_root.Index())
            root.SetActive(index == look);
        typeNameLabel[look].Text = Tables.GetGameStringTableText(row.ui_string);
        var icon = Tables.GetGameImgTable(row.icon_id);
        typeIcon[look].Object.SetActive(icon != null);
        icon?.SettingSpriteImg(typeIcon[look]);
    }
}
