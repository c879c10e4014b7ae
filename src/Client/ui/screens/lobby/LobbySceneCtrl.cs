using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Sets the lobby up, step by step, each time it is shown. A new beginning ends the one that is under way.</summary>
public abstract class LobbySceneCtrl : UIBaseCtrl
{
    protected MainCtrl Lobby => Get<MainCtrl>()!;

    protected CommonTopMenuCtrl? TopBar => World.FindByTag(UGameStatices.CONST_TAG_CommonTopMenu)?.Get<CommonTopMenuCtrl>();

    public void Begin() => RestartTask(nameof(SetUp));

    protected abstract IEnumerator SetUp();

    /// <summary>Loads the scenes that the menus share, with the first lobby.</summary>
    protected IEnumerator BringSharedScenes()
    {
        if (GetUIBaseChildComponent<UIScrollUnitManage>() is { } list)
            list.DisableUnitScroll();
        else
            yield return OpenWindowScene(UGameStatices.CONST_TAG_UnitScrollView, UGameStatices.CONST_TAG_UnitScrollView);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        if (TopBar == null)
            yield return OpenWindowScene(UGameStatices.CONST_CommonMenuTop, UGameStatices.CONST_TAG_CommonTopMenu);
        // A lobby may bring a light that stays for the other menus.
        FindAndDestroyDuplicateTaggedObject(UGameStatices.CONST_TAG_OutGameLight);
    }

    protected static void Unmask()
    {
        UISystemDialog.instance?.blackMaskCtrl.StartFadeOut();
        UISystemDialog.instance?.whiteMaskCtrl.StartFadeOut();
    }
}
