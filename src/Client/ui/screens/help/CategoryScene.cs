using Kestrin.Engine;

namespace Kestrin.Client.Help.Additive;

/// <summary>The scene of a help category. It only carries blocks, which the help screen copies.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public SceneObject root,
        prefabsRoot,
        uiCamera;

    /// <summary>Looked at by itself, the scene keeps its camera and shows its blocks.</summary>
    public override void OnCreated()
    {
        if (CommonSceneManager.Instance.GetSceneMainCtrl(Data.SceneName.Help) is not { } screen)
            return;
        uiCamera.SetActive(false);
        prefabsRoot.SetActive(false);
        // The player has left the help while the scene was loading.
        if (!screen.IsActiveScene())
            Delete();
    }

    public List<SceneObject> GetHelpChildPrefabs() =>
        [
            .. prefabsRoot
                .AllBelow<Widget>(inactive: true)
                .Select(widget => widget.Object)
                .Where(block => block.Name.Contains("(Pre)")),
        ];

    public void Delete() => World.Unload(root);
}
