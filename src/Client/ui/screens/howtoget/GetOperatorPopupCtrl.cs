using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Says where to get what the player lacks, and leads there.</summary>
public sealed class GetOperatorPopupCtrl : UIBasePopupCtrl
{
    public Label? contents;
    public UIGetOperatorGuideItem[] guideItems = [];

    /// <param name="inGetType">1 to 4: what heroes need to grow; 8 gold, 9 rubies.</param>
    public void OpenWindow(int inGetType)
    {
        if (UGameTableManager.Instance.GetOperatorTable(inGetType) is not { } row)
        {
            CloseWindow();
            return;
        }
        SetActivePopupID();
        Write(contents, UGameTableManager.Instance.GetGameStringTableText(row.get_guide_text_id));
        // What is sold at once needs the shop.
        var ways = row.operatorGuides.Where(way => way.operator_type == (int)UTable_GetOperator.OperatorType.ChangeScene).ToList();
        for (var i = 0; i < guideItems.Length; i++) guideItems[i].SetData(i < ways.Count ? ways[i] : null, Go);
    }

    void Go(UTable_GetOperator.OperatorGuideInfo way)
    {
        SetLinkToScene(way.operator_short_cut, way.operator_short_cut_detail);
        SetLinkToSceneDetail();
        if (way.operator_number != 0) ULocalPlayer.Instance.linkStageTableID = way.operator_number;
        CloseWindow();
        ChangeScene(linkToScene, GetConstSceneName(), UGameStatices.CONST_LobbySceneName);
    }

    public override void CloseWindow()
    {
        SetReleasePoupID();
        World.Destroy(Object.Root);
    }
}

/// <summary>One of the ways.</summary>
public sealed class UIGetOperatorGuideItem : UIBaseCtrl
{
    public Sprite? guideIcon;
    public Label? guideTitle, guideDesc;
    public Button? shortCutButton;

    public void SetData(UTable_GetOperator.OperatorGuideInfo? way, Action<UTable_GetOperator.OperatorGuideInfo> go)
    {
        Object.SetActive(way != null);
        if (way == null) return;
        UGameStatices.SetImage(way.icon_id, guideIcon);
        Write(guideTitle, UGameTableManager.Instance.GetGameStringTableText(way.name_text_id));
        Write(guideDesc, UGameTableManager.Instance.GetGameStringTableText(way.guide_text_id));
        shortCutButton!.Clicked.Set(() => go(way));
    }
}
