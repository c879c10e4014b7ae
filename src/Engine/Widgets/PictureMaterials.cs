using System.Runtime.CompilerServices;

namespace Kestrin.Engine;

/// <summary>One widget material for each picture, so that widgets with the same picture share a draw call.</summary>
static class PictureMaterials
{
    static readonly ConditionalWeakTable<Picture, Material> materials = [];

    internal static Material? Of(Picture? picture) =>
        picture.Lives()
            ? materials.GetValue(picture, static p => new Material(Shaders.Widget) { Queue = Panels.FirstQueue, MainPicture = p })
            : null;
}
