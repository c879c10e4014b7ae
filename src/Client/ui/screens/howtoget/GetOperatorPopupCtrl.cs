using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UTable_GetOperator;

namespace Kestrin.Client.HowToGet;

/// <summary>Says where to get what the player lacks, and leads there.</summary>
public sealed class GetOperatorPopupCtrl : UIBasePopupCtrl
{
    /// <summary>The message shown in place of the popup for gold and rubies while cash products are off.</summary>
    static readonly Dictionary<GetOperatorContentType, int> nothingForMoney = new()
    {
        [GetOperatorContentType.GuideGoldCharge] = TextKey.NotEnoghutGold,
        [GetOperatorContentType.GuideRubyCharge] = TextKey.NotEnoghutRuby,
    };
    static readonly string[] pagesForMoney = ["Scene_CashStore_Package", "Scene_CashStore_Recommend", "Scene_CashStore_Ruby"];

    public Label contents;
    public UIGetOperatorGuideItem[] guideItems;

    Action<OperatorType>? onPopupCloseEvent;

    /// <param name="inPopupCloseEvent">Runs when a source leads away, not when the popup is merely closed.</param>
    public void OpenWindow(GetOperatorContentType inGetType, Action<OperatorType>? inPopupCloseEvent = null)
    {
        onPopupCloseEvent = inPopupCloseEvent;
        if (Player.IsCashProductOff && nothingForMoney.TryGetValue(inGetType, out var reason))
        {
            UISystemDialog.ShowSlideMessage(reason);
            CloseWindow();
            return;
        }
        if (Tables.GetOperatorTable((int)inGetType) is not { } row)
        {
            CloseWindow();
            return;
        }
        SetActivePopupID();
        Write(contents, Tables.GetGameStringTableText(row.get_guide_text_id));
        var ways = row.operatorGuides.FindAll(IsOpen);
        for (var i = 0; i < guideItems.Length; i++)
            guideItems[i].SetData(ways.ElementAtOrDefault(i), Go);
    }

    /// <summary>Whether a source is offered: the shop's cash pages are left out while cash products are off.</summary>
    static bool IsOpen(UTable_GetOperator.OperatorGuideInfo way) =>
        (OperatorType)way.operator_type is OperatorType.ChangeScene or OperatorType.OpenPopupUI
        && !(
            Player.IsCashProductOff
            && way.operator_short_cut == $"{ESceneModeType.Scene_CashStore}"
            && pagesForMoney.Contains(way.operator_short_cut_detail)
        );

    void Go(UTable_GetOperator.OperatorGuideInfo way)
    {
        var bar = GetUIBaseChildComponent<CommonTopMenuCtrl>();
        if (way.operator_type == (int)OperatorType.OpenPopupUI)
            bar?.OpenWindowOnce(way.operator_short_cut, way.operator_short_cut_detail);
        else
        {
            SetLinkToScene(way.operator_short_cut, way.operator_short_cut_detail);
            SetLinkToSceneDetail();
            bar?.SetTopBarBackBtnEvent();
            if (way.operator_number != 0)
                Player.linkStageTableID = way.operator_number;
            else if (linkToScene == ESceneModeType.Scene_WorldMap && linkToSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.None)
                Player.playerSceneData.adventureType = EAdventureType.NormalMode;
            ChangeScene(linkToScene, GetConstSceneName(), UGameStatices.CONST_LobbySceneName);
        }
        onPopupCloseEvent?.Invoke((OperatorType)way.operator_type);
        onPopupCloseEvent = null;
        CloseWindow();
    }

    public override void CloseWindow()
    {
        SetReleasePoupID();
        World.Destroy(Object.Root);
    }
}

/// <summary>One source in the popup.</summary>
public sealed class UIGetOperatorGuideItem : UIBaseCtrl
{
    public Sprite guideIcon;
    public Label guideTitle,
        guideDesc;
    public Button shortCutButton;

    public void SetData(UTable_GetOperator.OperatorGuideInfo? way, Action<UTable_GetOperator.OperatorGuideInfo> go)
    {
        Object.SetActive(way != null);
        if (way == null)
            return;
        UGameStatices.SetImage(way.icon_id, guideIcon);
        Write(guideTitle, Tables.GetGameStringTableText(way.name_text_id));
        Write(guideDesc, Tables.GetGameStringTableText(way.guide_text_id));
        shortCutButton.Clicked.Set(() => go(way));
    }
}
