using Kestrin.Engine;

namespace Kestrin.Client.Tests;

/// <summary>Empty stand-ins for content that the client loads by itself, for tests that are about something else.</summary>
static class EmptyContent
{
    public static void Add() =>
        Resources.Add(
            new MemorySource(("templates/ui/chat.xml", "<template><object /></template>"), ("ConfigAsset/config.txt", ""))
        );
}
