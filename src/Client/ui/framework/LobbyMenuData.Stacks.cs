using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The back stacks: scene names, and the top bar's titles.</summary>
public partial class LobbyMenuData
{
    readonly List<string> sceneStack = [];
    readonly List<ECommonTopMenuType> sceneTopMenu = [];

    /// <summary>The screens and windows that were shown; it can be longer than the back stack.</summary>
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

    /// <summary>Lets the screen or window on top of the stack put itself away. Its entry stays.</summary>
    public void DeleteTopScene() => sceneStackCurrent.ElementAtOrDefault(sceneStack.Count - 1).Alive()?.DeleteScene();

    public void DeleteSceneTopStack(bool isAllDelete = false)
    {
        if (isAllDelete)
        {
            sceneStack.Clear();
            sceneStackCurrent.Clear();
            beforeLinks.Clear();
        }
        if (sceneStack.Count == 0)
            return;
        if (sceneStackCurrent.Count >= sceneStack.Count)
            sceneStackCurrent.Remove(sceneStackCurrent[sceneStack.Count - 1]);
        sceneStack.RemoveAt(sceneStack.Count - 1);
        // Nobody comes back this way any more.
        while (beforeLinks.TryPeek(out var before) && before.Depth > sceneStack.Count)
            beforeLinks.Pop();
    }

    /// <summary>The player comes to this screen by another way than back, which must not lead to it once more.</summary>
    public void ArriveAt(string scene)
    {
        if (sceneStack.LastOrDefault() == scene)
            DeleteSceneTopStack();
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
