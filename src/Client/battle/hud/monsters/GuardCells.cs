using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A monster's guard as one row of cells. Points that don't fit into the row lie on the first ones, in a second colour. The boss's
/// bar and the bars of elites both have one.
/// </summary>
/// <param name="owner">Runs its timed steps.</param>
sealed class GuardCells(Component owner, Grid grid, SceneObject template, int STACK_PER_LINE)
{
    static readonly string[] colorName = ["Red", "Blue"];

    readonly List<SceneObject> guardStackObjectList = [];
    readonly List<Sprite> guardStackImgList = [],
        guardStackSlotImgList = [];

    public int stackMaxCount { get; private set; }

    static UGameplayResourceDatas? Res => UGameplayInfo.instance?.gameplayRes;

    static string guardSpriteName(int layer, int number = 1) =>
        $"UI_Ingame_BreakNum({colorName[Math.Min(layer, colorName.Length - 1)]}_{number})";

    /// <summary>Makes the cells anew, all of them unseen.</summary>
    public void Build(int maximum)
    {
        stackMaxCount = maximum;
        guardStackObjectList.ForEach(World.DestroyNow);
        Clear();
        for (var i = 0; i < Math.Min(maximum, STACK_PER_LINE); i++)
        {
            var cell = UGameStatices.AddWidgetChild(grid.Object, template);
            cell.SetActive(true);
            cell.Name = $"{i:000}";
            guardStackObjectList.Add(cell);
            guardStackImgList.Add(Part("Sprite"));
            guardStackSlotImgList.Add(Part("Sprite (BG)"));

            Sprite Part(string name)
            {
                var part = cell.FindBelow("Icon")!.Child(name)!;
                part.SetActive(false);
                return part.Get<Sprite>()!;
            }
        }
        grid.Reposition();
    }

    public void Clear()
    {
        guardStackObjectList.Clear();
        guardStackImgList.Clear();
        guardStackSlotImgList.Clear();
    }

    public void SetShown(bool isShown)
    {
        foreach (var cell in guardStackObjectList)
            cell.SetActive(isShown);
    }

    public void HidePoints()
    {
        foreach (var point in guardStackImgList)
            point.Object.SetActive(false);
    }

    /// <summary>So many points at once and without a sound: a bar that was hidden has lost the steps that were under way.</summary>
    public void ShowAtOnce(int count)
    {
        HidePoints();
        foreach (var back in guardStackSlotImgList)
            back.Object.SetActive(true);
        for (var stack = 0; stack < Math.Min(count, stackMaxCount); stack++)
            Draw(stack);
    }

    /// <summary>The maximum fills the row point by point; any other count takes away the one point with that index.</summary>
    public IEnumerator SetCount(int count)
    {
        if (count != stackMaxCount)
        {
            EndStackAnimation(count / STACK_PER_LINE, count % STACK_PER_LINE);
            yield break;
        }
        for (var stack = 0; stack < count && count == stackMaxCount; stack++)
        {
            ShowStackAnimation(stack / STACK_PER_LINE, stack % STACK_PER_LINE, count);
            yield return Wait.Seconds((stack == 0 ? Res?.guardStackDelayTIme : Res?.guardStackCreateTime) ?? 0);
        }
    }

    /// <summary>Points that the monster has got back, one in each frame.</summary>
    public IEnumerator Recover(int count)
    {
        yield return null;
        var shown = guardStackImgList.Count(point => point.Object.ActiveSelf);
        for (var stack = shown; stack < Math.Min(count, stackMaxCount); stack++)
        {
            Appear(stack);
            yield return null;
        }
    }

    /// <summary>Meanwhile the first cell counts down how many points of this colour are still to come.</summary>
    void ShowStackAnimation(int inGrade, int inSingleDigit, int inCount)
    {
        var stack = inGrade * STACK_PER_LINE + inSingleDigit;
        Appear(stack);
        var toCome = inCount - stack + (inGrade - inCount / STACK_PER_LINE) * (inCount % STACK_PER_LINE);
        guardStackImgList[0].SpriteName = guardSpriteName(inGrade, toCome);
    }

    void EndStackAnimation(int inGrade, int inSingleDigit)
    {
        if (!UGameStatices.IsAbleArrayLength(guardStackImgList.Count, inSingleDigit))
            return;
        ShowEffect(inSingleDigit, inGrade < 1 ? Res?.guardStackRedEndFXPrefab : Res?.guardStackBlueEndFXPrefab);
        if (inGrade < 1)
            guardStackImgList[inSingleDigit].Object.SetActive(false);
        else
            guardStackImgList[inSingleDigit].SpriteName = guardSpriteName(inGrade - 1);
        UGameStatices.Play2DSound(Res?.guardStackBreakSound);
    }

    void Appear(int stack)
    {
        ShowEffect(
            stack % STACK_PER_LINE,
            stack < STACK_PER_LINE ? Res?.guardStackRedStartFXPrefab : Res?.guardStackBlueStartFXPrefab
        );
        Draw(stack);
        UGameStatices.Play2DSound(Res?.guardStackRespawnSound);
    }

    void Draw(int stack)
    {
        var cell = stack % STACK_PER_LINE;
        guardStackImgList[cell].SpriteName = guardSpriteName(stack / STACK_PER_LINE);
        guardStackImgList[cell].Object.SetActive(true);
        guardStackSlotImgList[cell].Object.SetActive(true);
    }

    void ShowEffect(int cell, SceneObject? effect)
    {
        var place = guardStackObjectList[cell];
        if (UGameStatices.SpawnAttachEffect(effect, place, "", Vector3.Zero, Quaternion.Identity, Vector3.One) is { } shown)
            owner.StartTask(DestroyWhenOver(shown));
    }

    static IEnumerator DestroyWhenOver(SceneObject effect)
    {
        do yield return null;
        while (effect.Lives() && !UGameStatices.IsShutdownEffect(effect));
        World.Destroy(effect);
    }
}
