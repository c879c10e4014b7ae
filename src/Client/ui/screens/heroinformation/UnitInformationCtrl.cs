using System.Collections;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>A hero's page, with the buttons to all growth screens.</summary>
public sealed partial class UnitInformationCtrl : UIScreenCtrl
{
    public UICharacterTotalStatInform unitInform;

    /// <summary>The hero's 3D figure; a drag turns it around.</summary>
    public UIChattingPreviewUnit unitPreview;

    public TextureWidget realmPicture;

    /// <summary>For the player's own heroes that can fight.</summary>
    public SceneObject[] ownButtons;

    /// <summary>One of the two is shown: reinforce below the maximum level, class-up at it.</summary>
    public SceneObject reinforceButton,
        classUpButton;
    public SceneObject teamApplyButton,
        teamLiftButton;

    /// <summary>Unlocked, locked.</summary>
    public SceneObject[] unitLockSprite;

    static UNetworkPlayerData Account => Player.netPlayerData;

    UNetworkUnitData unitData = new();

    protected internal override ECommonTopMenuType TopMenu => ECommonTopMenuType.HeroInfomation;

    protected override IEnumerator SetUp()
    {
        yield return null;
        var data = GetLobbyMenuData();
        var hero =
            Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_LeaderInfo
                ? Player.GetCurrentNetWorkTypeInTeamData(ETeamArray.Team_1)[ETeamSlotType.TeamSlot_Leader]
                : data.CurrentTargetUnitUID;
        data.CurrentTargetUnitUID = 0;
        data.CurrentSlotType = ETeamSlotType.TeamSlot_INVALID;
        if (Player.GetCurrentNetWorkTypeInUnitData(hero) is { } shown)
            SetUnitInformation(shown);
        else
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
    }

    void SetUnitInformation(UNetworkUnitData hero)
    {
        // The figure stays as it is when only numbers have changed.
        if ((unitPreview.PreviewUnit == null || hero.unitNo != unitData.unitNo))
            unitPreview.SetUnitTebleID(hero.unitTableID, UGameStatices.GetUnitVisualTableID(hero));
        unitData = hero;
        unitInform.SetCharacterStatByData(hero);
        realmPicture.Picture = UGameStatices.GetUnitInformBackImg((ERealmType)(unitInform.UnitTable?.unit_group ?? 0));
        var isOwn = Player.currentNetworkType == EUnitNetworkType.Player;
        var isFighter = isOwn && unitInform.UnitTable is { ExclusiveType: EXCLUSIVE_TYPE.None };
        foreach (var button in ownButtons)
            button.SetActive(isFighter);
        var isTop = hero.unitLevel >= LevelRules.MaxHeroLevel(Tables, hero.unitGrade);
        reinforceButton.SetActive(isFighter && !isTop);
        classUpButton.SetActive(isFighter && isTop);
        var slot = Account.CurrStageTeamData.GetUnitSlot(hero.unitNo);
        teamApplyButton.SetActive(isFighter && slot == ETeamSlotType.TeamSlot_INVALID);
        teamLiftButton.SetActive(isFighter && slot > ETeamSlotType.TeamSlot_Leader);
        for (var i = 0; i < unitLockSprite.Length; i++)
            unitLockSprite[i].SetActive(isOwn && hero.isLockUnit == (i == 1));
    }

    public void OnLeftUnitBtn() => Browse(-1);

    public void OnRightUnitBtn() => Browse(1);

    /// <summary>
    /// Steps to the previous or next hero of the list that the player came from, wrapping round. Consumed heroes are skipped.
    /// </summary>
    void Browse(int way)
    {
        var heroes = GetLobbyMenuData().GetCurrentUnitList();
        heroes.RemoveAll(no => Player.GetCurrentNetWorkTypeInUnitData(no) == null);
        if (heroes.IndexOf(unitData.unitNo) is >= 0 and var at && heroes.Count > 1)
            SetUnitInformation(Player.GetCurrentNetWorkTypeInUnitData(heroes[(at + way + heroes.Count) % heroes.Count])!);
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (IsActiveScene() && Player.GetCurrentNetWorkTypeInUnitData(unitData.unitNo) is { } hero)
            SetUnitInformation(hero);
    }

    /// <summary>Opens the popup with all values of the hero.</summary>
    public void OnBtnDetailView() => SetHeroStatPopup(System.Numerics.Vector3.Zero, unitData);
}
