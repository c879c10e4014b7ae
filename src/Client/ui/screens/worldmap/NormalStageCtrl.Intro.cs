/*
 * Decides what comes before a realm's stage list when the realm has no cleared stage. OpenRealm
 * calls ThemaIntro: on false it opens the list itself, on true it stores the icon in
 * themeIntorEndHitorySlot. PlayIntro then loads the intro scene over the map with touches blocked,
 * and EndThemeIntro opens the stored realm's list.
 */
using System.Collections;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap;

/// <summary>What happens when a realm is opened for the first time: its intro, or the request for a review.</summary>
public sealed partial class NormalStageCtrl
{
    const string IntroScene = "ThemaIntro",
        IntroTag = "ThemeIntroCtrl";

    /// <summary>The realm whose stage list opens when the intro ends.</summary>
    StageInfoMapIconSlot? themeIntorEndHitorySlot;

    /// <summary>True when an intro begins.</summary>
    bool ThemaIntro(int themeId)
    {
        if (Progress.GetStageClearID(themeId) != 0)
            return false;
        if ((EServerThema)themeId == EServerThema.Myers_Normal)
            OfferReview(ref Settings.myersGameReviewShow);
        else if ((EServerThema)themeId == EServerThema.Inua_Normal)
            OfferReview(ref Settings.inuaGameReviewShow);
        // The remainder is the difficulty: 10001 % 10000 gives 1, Hard, and goes on, while 10000
        // gives 0 and stops here.
        if (themeId % RealmStep != (int)DIFFICULTY_TYPE.Hard)
            return false;
        // During a tutorial the intro plays even if it was seen before.
        if (IsIntroSeen(themeId) && !Player.isTutorialRunning)
            return false;
        DeleteBlur();
        Hud.SetShowBlurHideObject(true);
        UISystemDialog.SetNoTouch(true);
        StartTask(PlayIntro());
        return true;
    }

    static void OfferReview(ref bool wasOffered)
    {
        if (!wasOffered && Settings.gameReviewOpened == 0)
            HVSDKController.Instance.Send_ShowGameReviewView();
        // Set even when no request was sent, so each realm gets one chance.
        wasOffered = true;
    }

    /// <summary>
    /// Returns a reference into Settings, so callers can both test and set the flag. Themes not
    /// listed share the last one.
    /// </summary>
    static ref bool IsIntroSeen(int themeId)
    {
        switch ((EServerThema)themeId)
        {
            case EServerThema.Selvas_Hard:
                return ref Settings.selvasThemeIntroShow;
            case EServerThema.Myers_Hard:
                return ref Settings.myersThemeIntroShow;
            case EServerThema.Inua_Hard:
                return ref Settings.inuaThemeIntroShow;
            case EServerThema.Jin_Hard:
                return ref Settings.jinThemeIntroShow;
            default:
                return ref Settings.tragaThemeIntroShow;
        }
    }

    IEnumerator PlayIntro()
    {
        try
        {
            yield return OpenWindowScene(IntroScene, IntroTag, then: AdditiveThemeIntroResult);
        }
        finally
        {
            // The intro, which frees the touches, hasn't come, or the map was left before.
            if (World.FindByTag(IntroTag) == null)
                UISystemDialog.SetNoTouch(false);
        }
        if (World.FindByTag(IntroTag) == null)
            EndThemeIntro();
    }

    /// <summary>
    /// Marks the intro as seen only once its scene has loaded, relying on the theme id that
    /// OpenRealm stored beforehand.
    /// </summary>
    static void AdditiveThemeIntroResult(UIBaseCtrl loaded)
    {
        IsIntroSeen(Progress.stageThemaButtonID) = true;
        UClientGameDataUtil.SaveClientData();
    }

    public void EndThemeIntro()
    {
        if (themeIntorEndHitorySlot is { } icon)
            OpenStageList(icon);
        // Cleared so that a second call opens nothing.
        themeIntorEndHitorySlot = null;
    }
}
