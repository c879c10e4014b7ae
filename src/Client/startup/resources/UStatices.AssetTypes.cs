using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The kinds of assets, and what the engine makes of them. Shaders are part of the engine and no assets.</summary>
public static partial class UStatices
{
    static readonly Dictionary<EGameAssetType, Type> assetTypes = new()
    {
        [EGameAssetType.Texture] = typeof(Picture),
        [EGameAssetType.Material] = typeof(Material),
        [EGameAssetType.Sound] = typeof(AudioClip),
        [EGameAssetType.Clip] = typeof(Clip),
        [EGameAssetType.Text] = typeof(TextAsset),
        [EGameAssetType.Font] = typeof(DynamicFont),
        [EGameAssetType.Template] = typeof(SceneObject),
    };

    public static IReadOnlyCollection<Type> AssetTypes => assetTypes.Values;

    /// <summary><see cref="EGameAssetType.None"/> for what is no asset.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static EGameAssetType GetConvertToProjectAssetType(Type type)
    {
        foreach (var (kind, made) in assetTypes)
            if (made == type)
                return kind;
        return EGameAssetType.None;
    }

    public static Type? GetConvertToAssetType(EGameAssetType kind) => assetTypes.GetValueOrDefault(kind);
}
