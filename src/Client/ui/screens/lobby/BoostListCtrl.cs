/*
 * Lists running boosts or realm buffs in a window that fits its height to the rows. OpenWindow
 * builds the rows from the chosen source and then fits the window; each row counts down its own
 * time and calls CheckList when it ends. Ended rows are only hidden and stay in boostSlotList
 * until Clear, so both the height and the closing depend on which rows are active.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Boosts and events that run now, or what helps heroes of one realm.</summary>
public sealed class BoostListCtrl : UIBasePopupCtrl
{
    public enum TYPE
    {
        None,
        Boost,
        RegionBuff,
    }

    public SceneObject rootObj,
        preBoostSlot;
    public ScrollView scrollView;
    public Grid grid;
    public Label titleLabel;
    public Button closeBtn;

    /// <summary>As high as its rows need, up to the height that the scene gives it.</summary>
    public Widget window;

    /// <summary>
    /// The greatest height seen. The first fitting takes it from the scene, and later ones need it
    /// because the window may have shrunk by then.
    /// </summary>
    int fullHeight;

    readonly List<SceneObject> boostSlotList = [];

    TYPE type;

    public void OpenWindow(TYPE inType)
    {
        SetActivePopupID();
        type = inType;
        rootObj.SetActive(true);
        closeBtn.Clicked.Set(CloseWindow);
        titleLabel.Text = Tables.GetGameStringTableText(type == TYPE.Boost ? TextKey.HOT_TIME : TextKey.Region_Buff);
        MakeList();
        FitWindow();
    }

    void MakeList()
    {
        Clear();
        // The place also counts entries that are over and skipped, so names may have gaps but keep
        // the order.
        foreach (var (place, (text, end)) in (type == TYPE.Boost ? Boosts() : RegionBuffs()).Index())
        {
            if (Player.IsPassedDateTime(end))
                continue;
            var slot = UGameStatices.AddWidgetChild(grid.Object, preBoostSlot);
            slot.Name = $"{place:00}";
            slot.SetActive(true);
            slot.Get<BoostListSlot>()!.MakeSlot(text, end, CheckList);
            boostSlotList.Add(slot);
        }
        grid.Reposition();
        scrollView.ResetPosition();
    }

    void FitWindow()
    {
        const int Frame = 100; // title and borders
        fullHeight = Math.Max(fullHeight, window.Height);
        // With cells 80 high and 3 active rows this is 100 + 240 = 340, unless fullHeight is less.
        // The cell height loses its fraction before it is multiplied.
        var height = Math.Min(fullHeight, Frame + (int)grid.CellHeight * boostSlotList.Count(slot => slot.ActiveSelf));
        // Needs the old height, so it runs before the new one is set. Shrinking from 600 to 340
        // moves each child by -130, half the change, which is how far the top edge of a centred
        // window moves.
        foreach (var part in window.Object.Children)
            part.Transform.LocalPosition += new Vector3(0, (height - window.Height) / 2f, 0);
        window.Height = height;
    }

    static IEnumerable<(string Text, DateTime End)> Boosts()
    {
        foreach (var boost in Player.boostList)
            yield return (Text(boost.StringID, boost.OptionValuePer), boost.EndDateTime);
        foreach (var running in Player.worldEventList)
            if (running.EventID != eWorldEvent.OPEN_RUBY_STORE)
                yield return (Text(running.StringID, running.ValuePer), running.EndDateTime);
        if (Player.GetStageEventMaxValueData(EStageEventType.Exp) is { } exp)
            yield return (Text(TextKey.HotTime_Exp, exp.IncreaseExpPer), exp.EndDateTime);
        if (Player.GetStageEventMaxValueData(EStageEventType.Gold) is { } gold)
            yield return (Text(TextKey.HotTime_Gold, gold.IncreaseGoldPer), gold.EndDateTime);
        if (Player.GetStageEventMaxValueData(EStageEventType.Stamina) is { } stamina)
            yield return (Text(TextKey.HotTime_Stamina, stamina.ReduceStaminaPer), stamina.EndDateTime);
    }

    static IEnumerable<(string Text, DateTime End)> RegionBuffs() =>
        Player.buffNationList.Select(buff =>
            (Text(buff.StringID, RealmName(buff.BuffNation), buff.OptionValuePer), buff.EndDateTime)
        );

    /// <summary>
    /// Realms 1 to 5 rely on five consecutive text keys: realm 3 takes Selvas + 2. An unknown realm
    /// gives an empty name, not an error.
    /// </summary>
    static string RealmName(byte realm) =>
        realm switch
        {
            >= 1 and <= 5 => Text(TextKey.Selvas + realm - 1),
            6 => Text(TextKey.UnderCity),
            7 => Text(TextKey.Kestrin),
            _ => "",
        };

    /// <summary>
    /// The text must not ask for more values than are passed, or string.Format throws.
    /// </summary>
    static string Text(int id, params object[] values) => string.Format(Tables.GetGameStringTableText(id), values);

    /// <summary>A row's time is over. The window closes with the last one.</summary>
    void CheckList()
    {
        if (!boostSlotList.Exists(slot => slot.ActiveSelf))
        {
            CloseWindow();
            return;
        }
        grid.Reposition();
        FitWindow();
    }

    void Clear()
    {
        foreach (var slot in boostSlotList)
        {
            slot.SetActive(false);
            World.Destroy(slot);
        }
        boostSlotList.Clear();
    }

    public override void CloseWindow()
    {
        Clear();
        type = TYPE.None;
        rootObj.SetActive(false);
        SetReleasePoupID();
    }
}
