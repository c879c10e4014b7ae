using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.WakeUp;

/// <summary>The violet stars of an awakening grade, which light one by one.</summary>
public sealed class WakeUpStars : Component
{
    /// <summary>One row of stars for each grade.</summary>
    public SceneObject[] gradeSlotRoot;
    public ClipPlayer gradeAnimation;

    public void Clear()
    {
        foreach (var row in gradeSlotRoot)
            row.SetActive(false);
    }

    public void Light(int grade)
    {
        if (gradeSlotRoot.ElementAtOrDefault(grade - 1) is not { } row)
            return;
        row.SetActive(true);
        gradeAnimation.Replay($"UI_Animation_Ultimate_Grade{grade}");
    }

    /// <summary>A sound for each star, in step with the clips.</summary>
    public static IEnumerator Chime(int grade)
    {
        for (var i = 0; i < grade; i++)
        {
            UGameStatices.Play2DSound(ESoundID.UI_Evolution_StarEffect);
            yield return Wait.Seconds(0.1);
        }
    }
}
