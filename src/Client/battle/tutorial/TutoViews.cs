/*
 * Shows what a UTable_TutorialFlow row describes: the box and hand over a control, a speaker's
 * talk, or a single help line. String and image ids are looked up in the game tables, and the
 * results go into widgets kept in parallel arrays, indexed by the box's form or the speaker's
 * side. In TutoArrow, SetArrow must come before SetCallback, because both choose widgets by the
 * current form. The two kinds of talk share the speaker display and the next-callback of TutoTalk.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The box over the control that the player is to use, with a hand and a caption. Each form has widgets of its own.</summary>
public sealed class TutoArrow : Component
{
    public enum ArrowType
    {
        CirCle,
        Square,
        Square_10px,
        Square_250px,

        /// <summary>The first form without its frame.</summary>
        Square_NonBox,
    }

    /// <summary>
    /// Counts the widget sets, not the enum values. Square_NonBox is 4, and 4 % 4 is 0, so it
    /// borrows the widgets of CirCle; Square_250px keeps set 3.
    /// </summary>
    public const int TYPE_MAX = 4;

    /// <summary>The guide_box_type of the roundest box.</summary>
    public const int WideRoundedBox = 5;

    public SceneObject[] objRoot,
        objArrow;
    public Label[] lblHelpMsg;
    public Sprite[] sprImg;
    public TButtonEventListner[] evtLister;

    public ArrowType type { get; private set; }
    public SceneObject ShownBox => objRoot[Form];
    int Form => (int)type % TYPE_MAX;

    /// <summary>
    /// Box types 1, 2, 4 and 5 have a framed form. Other values, 0 and 3 among them, give
    /// Square_NonBox, so they still show a hand and a caption.
    /// </summary>
    public static ArrowType ConvertToArrowType(int boxType) =>
        boxType switch
        {
            1 => ArrowType.CirCle,
            2 => ArrowType.Square,
            4 => ArrowType.Square_10px,
            WideRoundedBox => ArrowType.Square_250px,
            _ => ArrowType.Square_NonBox,
        };

    public override void OnCreated() => Reset();

    public void Reset()
    {
        foreach (var root in objRoot)
            root.SetActive(false);
        ClearCallback();
    }

    public void ClearCallback() => Array.ForEach(evtLister, listener => listener.Clear());

    /// <summary>
    /// Doesn't hide a box of another form that is already shown. Call Reset first when the form may
    /// change, or both stay on screen.
    /// </summary>
    public void SetArrow(UTable_TutorialFlow row)
    {
        type = ConvertToArrowType(row.guide_box_type);
        ShownBox.SetActive(true);
        ShownBox.Transform.LocalPosition = new Vector3(row.guide_box_position_x, row.guide_box_position_y, 0);
        ShownBox.Get<BoxCollider>()?.Size = new Vector3(row.guide_box_scale_x, row.guide_box_scale_y, 0);
        lblHelpMsg[Form].Text = Tables.GetGameStringTableText(row.guide_arrow_string);
        sprImg[Form].Object.SetActive(type != ArrowType.Square_NonBox);
        sprImg[Form].Resize(row.guide_box_scale_x, row.guide_box_scale_y);
        objArrow[Form].SetActive(true);
    }

    /// <summary>
    /// Binds to the listener of the current form, so it has to follow SetArrow. The listener is
    /// cleared first because Bind skips a null action, which would leave the previous step's
    /// handler in place.
    /// </summary>
    public void SetCallback(Action? onClick, Action? onPressUp, Action? onPressDawn, Action? onDragOut)
    {
        var listener = evtLister[Form];
        listener.Clear();
        Bind(listener.event_Click, onClick);
        Bind(listener.event_PressUP, onPressUp);
        Bind(listener.event_PressDown, onPressDawn);
        Bind(listener.event_DragOut, onDragOut);
    }

    static void Bind(EventList list, Action? action)
    {
        if (action != null)
            list.Set(action);
    }

    public SceneObject? GetActiveArrow() => Array.Find(objArrow, arrow => arrow.ActiveInHierarchy);
}

/// <summary>A speaker on the left or on the right; the lists have one entry for each side.</summary>
public abstract class TutoTalk : Component
{
    public SceneObject[] objRoot;
    public Label[] lblName;

    Action? onNextFn;

    public void SetCallback(Action fn) => onNextFn = fn;

    public virtual void OnNext() => onNextFn?.Invoke();

    protected void ShowSpeaker(UTable_TutorialFlow row, UIGTutoMgr.DT side)
    {
        foreach (var (i, root) in objRoot.Index())
            root.SetActive(i == (int)side);
        lblName[(int)side].Text = Tables.GetGameStringTableText(row.title_string);
    }
}

/// <summary>Talk with a small portrait.</summary>
public sealed class TutoDialogSet : TutoTalk
{
    public Sprite[] sprIcon;
    public Label[] lblMessage;

    public override void OnCreated() => HideSides();

    void HideSides() => Array.ForEach(objRoot, root => root.SetActive(false));

    public void SetDialog(UTable_TutorialFlow row, UIGTutoMgr.DT side)
    {
        ShowSpeaker(row, side);
        var icon = side == UIGTutoMgr.DT.right ? row.img_icon_right : row.img_icon_left;
        // An icon id without a table entry leaves the sprite as it was.
        Tables.GetGameImgTable(icon)?.SettingSpriteImg(sprIcon[(int)side]);
        lblMessage[(int)side].Text = Tables.GetGameStringTableText(row.note_string);
    }

    public override void OnNext()
    {
        // The sides are hidden before the callback runs, since it may show the next talk in these
        // same widgets, and hiding afterwards would blank that.
        HideSides();
        base.OnNext();
    }
}

/// <summary>Talk with a whole figure, typed out.</summary>
public sealed class TutoEventScene : TutoTalk
{
    public SceneObject[] objAttachPos;
    public Label lblMessage;

    /// <summary>Figures, by the names that the rows use.</summary>
    public SceneObject[] charList;
    public Button btnObj;

    readonly List<SceneObject> tmpList = [];

    public void SetEventScene(UTable_TutorialFlow row, UIGTutoMgr.DT side)
    {
        ShowSpeaker(row, side);
        // The last call's figure is turned off before another is added. A name that isn't in
        // charList adds none, and the talk then shows only name and text.
        tmpList.ForEach(shown => shown.SetActive(false));
        tmpList.Clear();
        var name = side == UIGTutoMgr.DT.right ? row.img_right : row.img_left;
        if (Array.Find(charList, figure => figure.Name == name) is { } template)
        {
            tmpList.Add(UGameStatices.AddWidgetChild(objAttachPos[(int)side], template));
            tmpList[^1].SetActive(true);
        }
        lblMessage.Text = Tables.GetGameStringTableText(row.note_string);
        // Restarted after the text is set, so that the typing runs over the new line.
        lblMessage.Get<Typewriter>()?.Enabled = true;
        lblMessage.Get<Typewriter>()?.Restart();
    }
}

/// <summary>One line that says what to do.</summary>
public sealed class TutoHelpMessage : Component
{
    public Label lblMessage;
    public Typewriter effLabel;

    public void SetMessge(string text)
    {
        lblMessage.Text = text;
        effLabel.Restart();
    }
}
