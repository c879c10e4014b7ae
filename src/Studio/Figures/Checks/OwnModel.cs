/*
 * Checks a model file against the figure it would replace and returns one sentence for each thing
 * missing, or nothing when it fits.
 */
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Kestrin.Studio.Figures;

/// <summary>What a model from an artist's tool needs so that the game can use it like one of ours.</summary>
static class OwnModel
{
    static readonly string[] nodes = ["Bip001", "Bip001 Head", "Fx_Center", "Fx_Bottom", "HUDText_Pivot"];

    public static IEnumerable<string> Faults(string path, Library library)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        // Only the part before the first hyphen names the figure: "wolf-red.glb" is checked
        // against "wolf".
        if (!library.Figures.TryGetValue(name.Split('-')[0], out var text))
            return [$"There is no figure '{name}' that it could replace."];
        try
        {
            var model = ModelRoot.Load(path);
            // Clips are compared by exact name with the actions of the figure's skeleton; extra
            // clips in the model are no fault.
            var actions = library.Clips.Actions(text.Text("skeleton")).Except(model.LogicalAnimations.Select(clip => clip.Name));
            return
            [
                .. nodes.Except(model.LogicalNodes.Select(node => node.Name)).Select(node => $"It has no node '{node}'."),
                .. actions.Select(action => $"It has no clip '{action}'."),
                .. model.LogicalSkins.Count == 1 ? Array.Empty<string>() : ["It needs one skinned mesh."],
            ];
        }
        catch (ModelException e)
        {
            // A file that the library rejects becomes a fault of its own, so the caller still gets
            // a list.
            return [e.Message];
        }
    }
}
