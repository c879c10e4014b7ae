using System.Runtime.CompilerServices;
using Kestrin.Data;

namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class AIDataLoder;

/// <summary>Gives each table manager its cache of the monsters' AI files, so that the files are forgotten with the tables.</summary>
public static class TableAiLoader
{
    static readonly ConditionalWeakTable<UGameTableManager, AIDataLoder> loaders = [];

    extension(UGameTableManager tables)
    {
        public AIDataLoder AiLoader => loaders.GetOrCreateValue(tables);
    }
}
