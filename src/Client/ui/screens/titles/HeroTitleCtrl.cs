using System.Collections;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Titles;

/// <summary>The title book, open for one hero.</summary>
public sealed class HeroTitleCtrl : UIScreenCtrl
{
    public UIUnitTitleManage unitTitleManage;

    protected internal override ECommonTopMenuType TopMenu => ECommonTopMenuType.TitleBook;

    protected override IEnumerator SetUp()
    {
        yield return null;
        if (GetLobbyMenuData().CurrentTargetUnitUID is var hero and not 0)
            unitTitleManage.SetUnitTitle(hero);
        else
            ChangeScene(
                ESceneModeType.Scene_HeroManagement_TeamSetting,
                UGameStatices.CONST_HeroManagement,
                UGameStatices.CONST_LobbySceneName
            );
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (IsActiveScene())
            unitTitleManage.Refresh();
    }
}
