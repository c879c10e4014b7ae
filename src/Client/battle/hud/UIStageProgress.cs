/*
 * Shows how far a battle has come as a row of marks. SetupProgressUI resets the row and stores the
 * number; a task then lights the present mark, plays its clips and hides the paths beyond it. If
 * the widget is inactive at setup, OnEnabled starts that task later from the stored number. The
 * subclasses only supply their scene objects as Marks, in order, for rows of two, three or four.
 */
using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A row of marks, one for each zone of a stage or opponent of a territory's battle. The present one lights up.</summary>
public abstract class UIStageProgressBase : Component
{
    /// <param name="Active">Its parent has the clip that lights it up.</param>
    /// <param name="Dots">Lead on to the next mark.</param>
    /// <param name="Path">The lit way to this mark; hidden until the party has come so far.</param>
    protected sealed record Mark(Sprite Active, Sprite Inactive, SceneObject? Dots = null, SceneObject[]? Path = null);

    public Label? _Stage_Name;

    /// <summary>From 1; 0 until it is set up.</summary>
    public int currentProgressIdx { get; private set; }

    /// <summary>
    /// In order from first to last, since position decides which mark is lit. Each read builds a
    /// new array around the same scene objects.
    /// </summary>
    protected abstract Mark[] Marks { get; }

    public virtual void SetupProgressUI(int inCurrIdx, int inMaxIdx)
    {
        foreach (var mark in Marks)
        {
            mark.Active.Object.SetActive(false);
            mark.Inactive.Object.SetActive(true);
            mark.Dots?.SetActive(true);
        }
        currentProgressIdx = inCurrIdx;
        if (Object.ActiveInHierarchy)
            OnEnabled();
        _Stage_Name?.Text = UGameplayInfo.instance?.Title ?? "";
    }

    public override void OnEnabled()
    {
        // Without this test a row not yet set up would light its last mark, because 0 falls
        // outside the range below.
        if (currentProgressIdx != 0)
            RestartTask(nameof(_UpdateProgressStatus), currentProgressIdx);
    }

    IEnumerator _UpdateProgressStatus(int number)
    {
        yield return null;
        var marks = Marks;
        // Numbers out of range fall on the last mark. With 4 marks, 1 gives index 0 and 3 gives 2,
        // while 4, 5 or -1 give 3.
        var index = number >= 1 && number < marks.Length ? number - 1 : marks.Length - 1;
        var present = marks[index];
        present.Active.Object.SetActive(true);
        yield return null;
        present.Active.Object.Parent?.Get<ClipPlayer>()?.Play();
        present.Dots?.Get<ClipPlayer>()?.Play();
        // Only marks after the present one lose their path; with number 2 of 4, that is the third
        // mark's.
        foreach (var piece in marks.Skip(index + 1).SelectMany(mark => mark.Path ?? []))
            piece.SetActive(false);
    }
}

public sealed class UIStageProgress_2Scene : UIStageProgressBase
{
    public Sprite _1wave_Active,
        _1wave_Inactive,
        _2wave_Active,
        _2wave_Inactive;
    public SceneObject _1wave_DotAnim;

    protected override Mark[] Marks => [new(_1wave_Active, _1wave_Inactive, _1wave_DotAnim), new(_2wave_Active, _2wave_Inactive)];
}

public sealed class UIStageProgress_3Scene : UIStageProgressBase
{
    public Sprite _1wave_Active,
        _1wave_Inactive,
        _2wave_Active,
        _2wave_Inactive,
        _3wave_Active,
        _3wave_Inactive;
    public SceneObject _1wave_DotAnim,
        _2wave_DotAnim;
    public SceneObject[] _2wave_Progress_Active;

    /// <summary>
    /// Only the second mark has a Path, so its pieces are hidden just while the first mark is the
    /// present one.
    /// </summary>
    protected override Mark[] Marks =>
        [
            new(_1wave_Active, _1wave_Inactive, _1wave_DotAnim),
            new(_2wave_Active, _2wave_Inactive, _2wave_DotAnim, _2wave_Progress_Active),
            new(_3wave_Active, _3wave_Inactive),
        ];
}

public sealed class UIStageProgress_4Scene : UIStageProgressBase
{
    public Sprite _1wave_Active,
        _1wave_Inactive,
        _2wave_Active,
        _2wave_Inactive,
        _3wave_Active,
        _3wave_Inactive,
        _4wave_Active,
        _4wave_Inactive;
    public SceneObject _1wave_DotAnim,
        _2wave_DotAnim,
        _3wave_DotAnim;
    public SceneObject[] _2wave_Progress_Active,
        _3wave_Progress_Active;

    /// <summary>
    /// With number 1 the paths of the second and third marks are hidden, with 2 only the third's,
    /// and from 3 on none.
    /// </summary>
    protected override Mark[] Marks =>
        [
            new(_1wave_Active, _1wave_Inactive, _1wave_DotAnim),
            new(_2wave_Active, _2wave_Inactive, _2wave_DotAnim, _2wave_Progress_Active),
            new(_3wave_Active, _3wave_Inactive, _3wave_DotAnim, _3wave_Progress_Active),
            new(_4wave_Active, _4wave_Inactive),
        ];
}
