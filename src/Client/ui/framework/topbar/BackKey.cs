using Kestrin.Client.Battle;
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// On the bar above the screens. The back key closes what lies on top; then it presses the back button, and where nothing is
/// behind, it asks whether to leave the game.
/// </summary>
public sealed class BackKey : Component
{
    const string ThemeIntroTag = "ThemeIntroCtrl";

    /// <summary>
    /// For all who listen to the key. Like touches, it counts for nothing while the server's answer is awaited or a window is on its
    /// way, nor before the player can have seen what the answer has brought.
    /// </summary>
    public static bool IsPressed =>
        Input.Down(Key.Escape)
        && UGameProtocol.Existing?.AwaitsAnswer != true
        && !Overlays.IsWindowOnItsWay
        && UIBaseCtrl.GetActivePopup() is not { IsUnseenNews: true };

    public override void OnFrame()
    {
        if (Device.Platform != "Android" || !IsPressed)
            return;
        if (EndsWhatIsInHand())
            Sound();
        else if (!CloseTopPopup() && !IsNextOnItsWay)
            GoBack();
    }

    /// <summary>The player has already chosen what comes next: it would appear over the screen to which the key leads.</summary>
    static bool IsNextOnItsWay => CommonSceneManager.Instance.IsScreenOnItsWay || UCutSceneManager.IsOnItsWay;

    /// <summary>
    /// Whoever carries a hero or writes a text means that first, and not the whole screen, which would forget the text. It stays in
    /// its entry.
    /// </summary>
    static bool EndsWhatIsInHand()
    {
        if (HeroHold.PutBack())
            return true;
        if (TextInput.Focused is not { Value.Length: > 0, IsCovered: false } entry)
            return false;
        entry.Blur();
        return true;
    }

    static bool IsTutorialLeading =>
        Player.isTutorialRunning && World.Find<Tutorial.MainCtrl>() is not { IsControlMissing: true };

    /// <summary>
    /// False when none is open. While a tutorial runs, only messages and questions close; for other popups, which it may need, the
    /// game asks whether to leave.
    /// </summary>
    public static bool CloseTopPopup()
    {
        if (CloseToolTip())
            return true;
        if (UIBaseCtrl.GetActivePopup() is not { } popup)
            return false;
        Sound();
        if (IsTutorialLeading && !popup.CoversEverything)
            AskToLeave();
        else
            popup.CloseWindow();
        return true;
    }

    /// <summary>What Enter does while no dialog of the system is open.</summary>
    public static void CloseNotice()
    {
        if (UIBaseCtrl.GetActivePopup() is { IsNotice: true, IsUnseenNews: false } && !IsTutorialLeading)
            CloseTopPopup();
    }

    /// <summary>A tooltip lies above all popups. False when none is open.</summary>
    public static bool CloseToolTip()
    {
        if (World.Find("Root ToolTip")?.Below<UIBaseCtrl>() is not { } tip)
            return false;
        tip.Object.Send("OnBtnClose");
        Sound();
        return true;
    }

    /// <summary>A press that is answered sounds like the back button.</summary>
    public static void Sound() => UGameStatices.Play2DSound(Resources.Load<AudioClip>("sound/fx/press_back"));

    public static void AskToLeave() => UISystemDialog.instance?.gameExitPopupCtrl.OpenWindow();

    void GoBack()
    {
        var player = Player;
        if (
            IsTutorialLeading
            || UCutSceneManager.isActive
            || player is { loadingToNextSceneMode: ESceneModeType.Scene_Lobby, currentNetworkType: EUnitNetworkType.Player }
        )
            AskToLeave();
        else if (World.FindByTag(ThemeIntroTag) is { } intro)
            intro.Send("EndThemeIntro");
        else if (Get<CommonTopMenuCtrl>()?.PressBack() != true)
            return;
        Sound();
    }
}
