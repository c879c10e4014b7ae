using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant.Balloon;

/// <summary>The assistant's speech balloon below the top bar. It never speaks by itself: a scene decides whether it shows.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public SceneObject root;
    public Label descLabel;
    public Button closeBtn,
        riruVivBtn;

    /// <summary>The lobby hands the server's recommendations over. They wait in the assistant's window, so the balloon stays as it is.</summary>
    public void StartRiruViv(JarvisListRes res) { }

    public void OnLinkRiruViv()
    {
        if (Player.currentNetworkType != EUnitNetworkType.Player)
            return;
        Player.IsRiruVivCallFromNotice = true;
        OpenWindowOnce(UGameStatices.CONST_RiruViv, UGameStatices.CONST_TAG_RiruViv);
    }

    public void OnBtnClose() => root.SetActive(false);
}
