using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HeroInformation;

/// <summary>The relationship window. It shows the hero that a screen has handed over; the book fills it with a kind instead.</summary>
public sealed class RelationShipCtrl : UIWindowCtrl
{
    public UIUnitRelationshipInform relationShipInform;

    public override void OnCreated()
    {
        base.OnCreated();
        relationShipInform.Init();
    }

    /// <summary>The hero stays handed over: the page below the window may lead back to it.</summary>
    public override void OnStarted()
    {
        if (Player.GetCurrentNetWorkTypeInUnitData(GetLobbyMenuData().CurrentTargetUnitUID) is { } hero)
            relationShipInform.SetUnitRelationShip(hero.unitTableID);
    }
}

/// <summary>The kinds of heroes that one hero is friends with. Below one of them a strip shows those that the player has.</summary>
public sealed class UIUnitRelationshipInform : Component
{
    public enum EShowType
    {
        FriendlyShow,
        MyUnitShow,
    }

    public ScrollView scrollView;
    public Table uiTable;
    public SceneObject relationShipPrefab;
    public UIUnitRelationshipSubItem relationSubItem;
    public SceneObject nobodyMark;

    readonly List<UIUnitRelationshipItem> pool = [];
    List<UIUnitRelationshipItem> activeList = [];

    /// <summary>The kind whose strip is open; 0 for none.</summary>
    int currentSelectSlotID;

    public void Init() => relationSubItem.Object.SetActive(false);

    public void SetUnitRelationShip(int inUnitTableID)
    {
        Object.SetActive(true);
        var kinds = Tables.GetUnitTable(inUnitTableID)?.GetRelationIDs() ?? [];
        // Of each kind the form that stands first in the table.
        var related = Tables
            .GetUnitTableList()
            .Where(row => kinds.Contains(row.unit_category_ID))
            .DistinctBy(row => row.unit_category_ID)
            .ToList();
        nobodyMark.SetActive(related.Count == 0);
        activeList = WidgetPool.Take(pool, related.Count, uiTable.Object, relationShipPrefab);
        foreach (var (card, row) in activeList.Zip(related))
        {
            card.Object.Name = $"{PlaceOf(row):0000}";
            card.SetUnitSlotItem(this, row);
        }
        DisableMyUnitList();
        scrollView.ResetPosition();
    }

    /// <summary>More stars come first. Places are even, so that the strip fits in after its card.</summary>
    static int PlaceOf(UTable_Unit row) => row.id * 2 - row.grade * 1000 + 6000;

    internal static List<UNetworkUnitData> OwnOf(UTable_Unit kind) =>
        [
            .. Player.netPlayerData.unitDatas.Values.Where(unit =>
                Tables.GetUnitTable(unit.unitTableID)?.unit_category_ID == kind.unit_category_ID
            ),
        ];

    public void ShowMyUnitList(int inSlotID)
    {
        currentSelectSlotID = inSlotID;
        ChangeUnitShowType(EShowType.MyUnitShow);
    }

    public void ChangeUnitShowType(EShowType type)
    {
        if (type != EShowType.MyUnitShow || Tables.GetUnitTable(currentSelectSlotID) is not { } kind)
            return;
        if (OwnOf(kind) is not { Count: > 0 } owned)
            return;
        relationSubItem.Object.SetActive(true);
        relationSubItem.Object.Name = $"{PlaceOf(kind) + 1:0000}";
        relationSubItem.SetRelationShipSubSlot(owned);
        LayOut();
    }

    public void DisableMyUnitList()
    {
        currentSelectSlotID = 0;
        relationSubItem.Object.SetActive(false);
        LayOut();
    }

    void LayOut()
    {
        foreach (var card in activeList)
            card.SetButtonType(card.SlotID == currentSelectSlotID ? EShowType.MyUnitShow : EShowType.FriendlyShow);
        uiTable.Reposition();
    }
}

/// <summary>A related kind of hero, with the buttons that open and close its strip.</summary>
public sealed class UIUnitRelationshipItem : Component
{
    public UICharacterStatInform unitInform;
    public SceneObject showMyUnitButton,
        showCloseMyUnitButton;

    /// <summary>The player has none of this kind.</summary>
    public SceneObject disableMarkImg;

    UIUnitRelationshipInform? eventSender;
    bool isPossessionUnit;

    public int SlotID { get; private set; }

    public void SetUnitSlotItem(UIUnitRelationshipInform sender, UTable_Unit row)
    {
        eventSender = sender;
        SlotID = row.id;
        isPossessionUnit = UIUnitRelationshipInform.OwnOf(row).Count > 0;
        unitInform.SetCharacterStatByTableID(row.id);
        disableMarkImg.SetActive(!isPossessionUnit);
    }

    public void SetButtonType(UIUnitRelationshipInform.EShowType type)
    {
        showCloseMyUnitButton.SetActive(type == UIUnitRelationshipInform.EShowType.MyUnitShow);
        showMyUnitButton.SetActive(type != UIUnitRelationshipInform.EShowType.MyUnitShow);
    }

    public void OnMyUnitShowBtn()
    {
        if (isPossessionUnit)
            eventSender?.ShowMyUnitList(SlotID);
    }

    public void OnCloseUnitShowBtn() => eventSender?.DisableMyUnitList();
}

/// <summary>The player's heroes of one kind. More than fit beside each other go on in further rows.</summary>
public sealed class UIUnitRelationshipSubItem : Component
{
    const int Border = 10;

    public Grid grid;
    public Sprite sprite_Frame;
    public SceneObject object_MyUnitSlot;

    readonly List<UICharacterStatInform> pool = [];

    public void SetRelationShipSubSlot(List<UNetworkUnitData> heroes)
    {
        foreach (var (index, card) in WidgetPool.Take(pool, heroes.Count, grid.Object, object_MyUnitSlot).Index())
        {
            card.Object.Name = $"{index + 1:000}";
            card.SetCharacterStatByData(heroes[index]);
        }
        grid.Reposition();
        var rows = (heroes.Count + grid.MaxPerLine - 1) / grid.MaxPerLine;
        sprite_Frame.Width = Math.Min(heroes.Count, grid.MaxPerLine) * (int)grid.CellWidth + Border;
        sprite_Frame.Height = rows * (int)grid.CellHeight + Border;
    }
}
