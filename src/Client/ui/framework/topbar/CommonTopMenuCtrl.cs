using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The one bar above all menu screens, from the scene "CommonMenuTop", tagged "CommonTopMenu".</summary>
public sealed partial class CommonTopMenuCtrl : UIBaseCtrl
{
    public Camera? uiCamera;
    public SceneObject? rootObject;
    public Button? btnGoBack;

    public override void OnCreated() => World.KeepOverLoads(Object);

    /// <summary>What it shows; the value is also the title's text.</summary>
    public ECommonTopMenuType currentTopMenuType { get; private set; } = ECommonTopMenuType.None;

    public void ChangeTopMenu(ECommonTopMenuType inMenuType, bool isAddStack)
    {
        currentTopMenuType = inMenuType;
        if (isAddStack) GetLobbyMenuData().AddTopMenuStack(inMenuType);
    }

    public void SetCameraShow(bool inFlag)
    {
        if (!uiCamera.Lives()) return;
        uiCamera.Enabled = inFlag;
        if (uiCamera.Get<UICamera>() is { } touches) touches.Enabled = inFlag;
    }

    public void Delete() => World.Destroy(rootObject);
}
