namespace Kestrin.Engine;

/// <summary>A file of content as it is.</summary>
public sealed class TextAsset(byte[] bytes) : EngineObject
{
    string? text;

    public byte[] Bytes => bytes;

    public string Text => text ??= new StreamReader(new MemoryStream(bytes)).ReadToEnd();
}
