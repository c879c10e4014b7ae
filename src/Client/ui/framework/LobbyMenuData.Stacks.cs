using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The way back through the screens, and their titles.</summary>
public partial class LobbyMenuData
{
    readonly List<string> sceneStack = [];
    readonly List<ECommonTopMenuType> sceneTopMenu = [];

    /// <summary>Screens that were shown on the way, and windows that were opened; longer than the way itself.</summary>
    public readonly List<UIBaseCtrl?> sceneStackCurrent = [];

    public IReadOnlyList<string> SceneStack => sceneStack;

    /// <summary>Where the back button leads.</summary>
    public string GetGoBackScene() => sceneStack is [.., { Length: > 0 } name] ? name : UGameStatices.CONST_LobbySceneName;

    public void AddSceneStack(string? inGoBackSceneName, UIBaseCtrl? inCurrentCtrl = null)
    {
        var name = inGoBackSceneName ?? "";
        if (name.Length > 0 && sceneStack.LastOrDefault() == name)
            return;
        sceneStack.Add(name);
        sceneStackCurrent.Add(inCurrentCtrl);
    }

    public void DeleteSceneTopStack(bool isAllDelete = false)
    {
        if (isAllDelete)
        {
            sceneStack.Clear();
            sceneStackCurrent.Clear();
        }
        if (sceneStack.Count == 0)
            return;
        if (sceneStackCurrent.Count >= sceneStack.Count)
            sceneStackCurrent.Remove(sceneStackCurrent[sceneStack.Count - 1]);
        sceneStack.RemoveAt(sceneStack.Count - 1);
    }

    public void AddTopMenuStack(ECommonTopMenuType inCurrentTopMenuType)
    {
        if (sceneTopMenu.Count == 0 || sceneTopMenu[^1] != inCurrentTopMenuType)
            sceneTopMenu.Add(inCurrentTopMenuType);
    }

    public void DeleteTopMenuStack(bool isAllDelete = false)
    {
        if (isAllDelete)
            sceneTopMenu.Clear();
        else if (sceneTopMenu.Count > 0)
            sceneTopMenu.RemoveAt(sceneTopMenu.Count - 1);
    }

    public ECommonTopMenuType GetCurrentTopMenuStack() => sceneTopMenu.Count == 0 ? ECommonTopMenuType.None : sceneTopMenu[^1];
}
