using System.Xml.Linq;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

public sealed partial class UAnimSet
{
    /// <summary>
    /// The effects and sounds that a set's notifies use: loaded before the set is played, so that no blow waits for them, and
    /// released with it.
    /// </summary>
    public sealed class FNotifyAssets
    {
        public List<FAssetInfo> useNotifyAssetInfos { get; } = [];

        /// <summary>For a set in one of its text forms; a method below reads them.</summary>
        public FNotifyAssets() { }

        public FNotifyAssets(AnimSetData animSetData) => Add(animSetData.resourceDataList.Take(animSetData.resourceCount));

        /// <summary>From the XML form.</summary>
        public void LoadTableRefNotifiesResource(TextAsset textAsset) =>
            Add(textAsset.Text == "" ? [] : AnimSetText.ReadResources(XElement.Parse(textAsset.Text)));

        /// <summary>From the JSON form. A mistake is reported, and what stands before it counts.</summary>
        [Obsolete(Uncalled.SoFar)]
        public void LoadTableRefNotifiesResourceJSON(TextAsset textAsset)
        {
            if (textAsset.Text == "")
                return;
            Add(AnimSetText.ReadResources(AnimSetText.JsonAsXml(textAsset.Text, out var mistake)));
            if (mistake != null)
                Log.Warn(mistake.Message);
        }

        void Add(IEnumerable<AnimSetResourceData> resources)
        {
            foreach (var resource in resources)
            {
                var path = UGameStatices.SubStringAssetsPath(resource.resourcePath);
                _ = int.TryParse(resource.resourcePath, out var id);
                switch (resource.resourceType)
                {
                    case nameof(EPreLoadType.FXPath) or nameof(EPreLoadType.PrefabPath):
                        useNotifyAssetInfos.Add(new FAssetInfo(path, EGameAssetType.Template));
                        break;
                    case nameof(EPreLoadType.SoundPath):
                        useNotifyAssetInfos.Add(new FAssetInfo(path, EGameAssetType.Sound));
                        break;
                    case nameof(EPreLoadType.SoundFXID):
                        Tables.GetSoundFXTable(id)?.CollectionAssetData(useNotifyAssetInfos);
                        break;
                    case nameof(EPreLoadType.VoiceID):
                        Tables.GetVoiceTable(id)?.CollectionAssetData(useNotifyAssetInfos);
                        break;
                }
            }
        }

        /// <summary>Begins to load them. Assets that no bundle holds are left out.</summary>
        public FLoadAssetOperation[] LoadNotifyAssets() =>
            [.. useNotifyAssetInfos.Distinct().Select(UAssetBundleManager.LoadAssetOp).OfType<FLoadAssetOperation>()];

        public void Dispose()
        {
            if (!World.IsQuitting)
                useNotifyAssetInfos.ForEach(UResourceDelegator.ReleaseResource);
            useNotifyAssetInfos.Clear();
        }
    }
}
