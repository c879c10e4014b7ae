using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Client.HeroInformation;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook.Information;

/// <summary>The hero of the page: figure, name and marks, rating, and the ways to its neighbours, its picture and its skills' trial.</summary>
public sealed class UnitCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public UUnitInformationPreviewUnit previewUnitModeling;
    public UIDraggableUnits draggableUnits;
    public Label nameLabel,
        unitTypeLabel,
        unitCountryLabel;
    public TextureWidget unitBgTexture;
    public Sprite countryIconSprite,
        battleTypeIconSprite;
    public SceneObject ratingBtn,
        unitArrowLeft,
        unitArrowRight,
        skillPreviewBtn,
        illustBtn;

    /// <summary>Well rated, middling, poorly rated.</summary>
    public SceneObject[] evaluationTypeObj;
    public Label[] evaluationPercentLabel;
    public UIUnitPositionInfo[] uiUnitPositionInfo;

    UNetworkUnitData? virtureUnitData;
    UnitRatingRes? ratingRes;
    List<int> unitBookUnitList = [];
    int currentArrowIdx;

    /// <summary>The figure is there and the rating is answered. Until then the arrows do nothing.</summary>
    public bool isLoaded { get; private set; }

    static bool IsFighter => MainCtrl.Hero?.ExclusiveType == EXCLUSIVE_TYPE.None;
    static int Country => Tables.GetUnitBookTable(MainCtrl.HeroID)?.category_id ?? 0;

    public void Init() => HeroRating.Hide(evaluationTypeObj);

    public void MakeContents()
    {
        SetUnit();
        SetArrowIdx();
        unitBgTexture.Picture = UGameStatices.GetUnitInformBackImg((ERealmType)(MainCtrl.Hero?.unit_group ?? 0));
        draggableUnits.onDraggable = OnDragUnitModeling;
    }

    void SetUnit()
    {
        var hero = MainCtrl.Hero;
        isLoaded = false;
        ratingRes = null;
        virtureUnitData = CreateSlotUnitData(MainCtrl.HeroID);
        UGameStatices.SetUnitName(MainCtrl.HeroID, nameLabel);

        var country = Tables.GetUnitBookCountryTable(Country);
        unitCountryLabel.Text = Tables.GetGameStringTableText(country?.name_string_id ?? 0);
        UGameStatices.SetImage(country?.character_icon_id ?? 0, countryIconSprite);
        var style = Tables.GetUnitBattleTypeTable(hero?.battle_type + 1 ?? 0);
        unitTypeLabel.Text = Tables.GetGameStringTableText(style?.ui_string ?? 0);
        UGameStatices.SetImage(style?.icon_character ?? 0, battleTypeIconSprite);

        skillPreviewBtn.SetActive(IsFighter);
        ratingBtn.SetActive(IsFighter);
        illustBtn.SetActive(hero is { illust_id: not 0 });
        uiUnitPositionInfo[0].Init(hero?.position_1 ?? 0);
        uiUnitPositionInfo[1].Init(hero?.position_2 ?? 0);
        RestartTask(nameof(LoadModel));
    }

    /// <summary>Goes on to the rating also when the figure can't be loaded.</summary>
    IEnumerator LoadModel()
    {
        yield return null;
        previewUnitModeling.LoadLobbyUnitActor(MainCtrl.HeroID, MainCtrl.HeroID, null);
        while (previewUnitModeling.IsLoading)
            yield return null;
        FinishModelLoad();
    }

    public void FinishModelLoad()
    {
        previewUnitModeling.PlayeAnimation(UUnitInformationPreviewUnit.Emotion);
        if (IsFighter && MainCtrl.Hero is { } hero)
            UGameProtocol.instance.Req_UnitRatingReq(ResponseRatingSuccess, ResponseRatingFail, hero.max_level_category_id);
        else
            isLoaded = true;
    }

    public void ResponseRatingSuccess(object response)
    {
        ratingRes = response as UnitRatingRes;
        if (ratingRes != null && this.Lives())
            HeroRating.Show(evaluationTypeObj, evaluationPercentLabel, ratingRes.VoteGoodCount, ratingRes.VoteBadCount);
        isLoaded = true;
    }

    public void ResponseRatingFail() => isLoaded = true;

    /// <summary>The player's best copy of the hero, or else a new one.</summary>
    public static UNetworkUnitData? CreateSlotUnitData(int unitTableID) =>
        Player
            .netPlayerData.unitDatas.Values.Where(unit => unit.unitTableID == unitTableID)
            .OrderByDescending(unit => unit.unitGrade)
            .ThenByDescending(unit => unit.ultimateGrade)
            .ThenByDescending(unit => unit.unitLevel)
            .FirstOrDefault()
        ?? (Tables.GetUnitTable(unitTableID) is { } row ? new UNetworkUnitData(0, row.id, row.grade, 0, 0) : null);

    void SetArrowIdx()
    {
        unitBookUnitList = [.. CategorySlotSpec.PagesOf(Country).Where(page => !page.IsHideUnit()).Select(page => page.id)];
        currentArrowIdx = unitBookUnitList.IndexOf(MainCtrl.HeroID);
        unitArrowLeft.SetActive(currentArrowIdx > 0);
        unitArrowRight.SetActive(unitBookUnitList.Count > 1 && currentArrowIdx < unitBookUnitList.Count - 1);
    }

    public void OnBtnUnitArrowLeft() => Browse(-1);

    public void OnBtnUnitArrowRight() => Browse(1);

    /// <summary>The selection changes only with the answer, so that a refusal leaves the page as it is.</summary>
    void Browse(int way)
    {
        if (!isLoaded || Tables.GetUnitTable(unitBookUnitList.ElementAtOrDefault(currentArrowIdx + way)) is not { } next)
            return;
        isLoaded = false;
        UGameProtocol.instance.RequestUnitBookInformationAchievement(Answered, () => isLoaded = true, next.max_level_category_id);

        void Answered(object response)
        {
            if (!this.Lives() || !mainCtrl.IsActiveScene())
                return;
            GetLobbyMenuData().SelectUnitTableID = next.id;
            mainCtrl.OnResponseAchievementSuccess(response);
            StartTask(NextStep());
        }
    }

    IEnumerator NextStep()
    {
        yield return null;
        mainCtrl.Active();
    }

    void OnDragUnitModeling(Vector2 delta) => previewUnitModeling.Turn(delta.X);

    public void OnClickUnit() => previewUnitModeling.Greet();

    public void OnBtnZoom() => mainCtrl.popupCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.UnitZoom);

    public void OnBtnRaing()
    {
        if (ratingRes == null || virtureUnitData is not { } hero)
            return;
        GetLobbyMenuData().evaluteUnitData = hero;
        this.OpenWindowOnce(
            "EvaluateWindow",
            UGameStatices.CONST_TAG_HeroStaticCtrl,
            window => ((HeroStatic.MainCtrl)window).MakeContents(HeroStatic.TOP_TOGGLE.HeroVote, hero)
        );
    }

    public void OnBtnIllust()
    {
        if (Tables.GetGalleryUnitIllust(MainCtrl.Hero?.illust_id ?? 0) is not { } picture)
            return;
        if (picture.GetCollectUnitIDs().Any(UnitSlotSpec.IsMet))
            mainCtrl.popupCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.HeroIllust, picture.id);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Not_Get_Hero_Cannot_See_Illust);
    }

    /// <summary>Tries the hero at the grade and the levels that are picked on the tabs.</summary>
    public void OnBtnSkillPreview() =>
        UGameplayInfo_SkillPreview.Enter(
            MainCtrl.HeroID,
            grade: mainCtrl.statCtrl.SelectGrade,
            ultimateGrade: mainCtrl.statCtrl.SelectGrade,
            mainCtrl.statCtrl.SelectLevel,
            mainCtrl.skillCtrl.mainSkillSlot.SelectSkillLevel,
            mainCtrl.skillCtrl.subSkillSlot.SelectSkillLevel
        );

    public override void OnDisabled()
    {
        previewUnitModeling.DisableUnit();
        virtureUnitData = null;
        ratingRes = null;
        currentArrowIdx = 0;
        isLoaded = false;
    }
}
