using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The gauge of a shield: it blinks, faster in its last seconds, and closes with a second clip.</summary>
/// <param name="opensAfter">Seconds from its appearing to its first blink.</param>
/// <param name="closesIn">Seconds until it is gone, where it has no closing clip.</param>
sealed class ShieldLook(SceneObject? shown, ClipPlayer? clips, Sprite? fill, float opensAfter, float closesIn)
{
    const float animationHPShieldBlinkTime = 3;

    bool isOn;

    ClipState? Looping => clips?[0];
    ClipState? Closing => clips?[1];

    public static UActiveBuffOnce_ShieldHP? ShieldOf(APawn? pawn) =>
        pawn?.HasOnceBuff(EOnceApplyType.Shield_HP) == true
            ? pawn.MyActiveSkillBuff?.GetAppliedOnceBuff(EOnceApplyType.Shield_HP) as UActiveBuffOnce_ShieldHP
            : null;

    /// <param name="play">The owner's method that calls <see cref="Play"/>.</param>
    /// <param name="deactivate">The one that calls <see cref="Deactivate"/>.</param>
    public void Show(UActiveBuffOnce_ShieldHP? shield, Component owner, string play, string deactivate)
    {
        if (shown == null)
            return;
        if (shield == null)
        {
            if (!isOn)
                return;
            isOn = false;
            fill?.FillAmount = 0;
            owner.CallLater(deactivate, Close());
            return;
        }
        if (isOn)
            Looping?.Speed = shield.Duration > animationHPShieldBlinkTime ? 1 : 5.5f - shield.Duration;
        else
        {
            isOn = true;
            shown.SetActive(true);
            owner.CallLater(play, opensAfter);
        }
        fill?.FillAmount = shield.ShieldHPMax > 0 ? (float)shield.ShieldHP / shield.ShieldHPMax : 0;
    }

    public void Play()
    {
        if (!isOn || Looping is not { } loop)
            return;
        loop.Speed = 1;
        clips?.Play(loop.Name);
    }

    /// <summary>Plays the closing clip, and tells how long that takes.</summary>
    public float Close()
    {
        if (Closing is not { } end)
            return closesIn;
        clips?.Play(end.Name);
        return end.Length;
    }

    /// <summary>Unless a new shield has come meanwhile.</summary>
    public void Deactivate()
    {
        if (!isOn)
            Hide();
    }

    public void Hide()
    {
        isOn = false;
        shown?.SetActive(false);
    }
}
