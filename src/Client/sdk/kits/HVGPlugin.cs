using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public static class HVGPlugin
{
    /// <summary>What all the SDK's kits together ask of a game that is packed for a phone. Each kit describes itself in a JSON file.</summary>
    public sealed class Setting
    {
        public const string VERSION = "1.4.0";
        const string KitFolder = "HalvornS/Kits/",
            KitEnding = ".hvplugin";

        static Setting? instance;

        public int IsUse { get; set; }

        /// <summary>The settings of those kits that have any, by the kit's name.</summary>
        public Dictionary<string, Plugin> kits { get; } = [];

        public Dictionary<string, List<object?>> pluginAndroid { get; } = [];

        /// <summary>Under "UiView" one map, under every other key a list.</summary>
        public JsonMap pluginiOS { get; } = [];

        public static Setting Instance
        {
            get
            {
                if (instance == null)
                {
                    instance = new();
                    instance.refreshKits();
                }
                return instance;
            }
        }

        public void refreshKits()
        {
            kits.Clear();
            pluginAndroid.Clear();
            pluginiOS.Clear();
            foreach (var file in Resources.FilesBelow(KitFolder).Where(file => file.Extension == KitEnding))
            foreach (var (name, description) in Json.ReadMap(file.Text()) ?? [])
                if (description is JsonMap kit)
                    AddKit(name, kit);
        }

        void AddKit(string name, JsonMap kit)
        {
            var settings = typeof(Plugin)
                .Assembly.GetTypes()
                .FirstOrDefault(type =>
                    type.IsSubclassOf(typeof(Plugin)) && type.Name == kit.GetValueOrDefault("Setting") as string
                );
            if (settings?.GetMethod("getInstance")?.Invoke(null, null) is Plugin plugin)
                kits.TryAdd(name, plugin);
            foreach (var (key, value) in kit.GetValueOrDefault("Android") as JsonMap ?? [])
            {
                pluginAndroid.TryAdd(key, []);
                pluginAndroid[key].AddRange(value as List<object?> ?? [value]);
            }
            if (kit.GetValueOrDefault("iOS") is JsonMap wishes)
                foreach (var key in wishes.Keys)
                    AddWishForiOS(key, wishes);
        }

        void AddWishForiOS(string key, JsonMap wishes)
        {
            if (key == "UiView")
            {
                pluginiOS[key] = WithTexts(pluginiOS.GetValueOrDefault(key) as JsonMap ?? [], wishes.GetDictionary(key));
                return;
            }
            var list = pluginiOS.GetValueOrDefault(key) as List<object?> ?? [];
            list.Add(key is "DeepLink" or "Transfer" ? WithTexts([], wishes.GetDictionary(key)) : wishes.GetString(key));
            pluginiOS[key] = list;
        }

        static JsonMap WithTexts(JsonMap target, JsonMap? source)
        {
            if (source != null)
                foreach (var key in source.Keys)
                    target[key] = source.GetString(key);
            return target;
        }
    }
}
