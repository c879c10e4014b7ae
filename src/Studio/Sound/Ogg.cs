using OggVorbisEncoder;

namespace Kestrin.Studio.Sound;

/// <summary>Writes clips as OGG Vorbis.</summary>
static class Ogg
{
    private const float Quality = 0.5f;
    private const int Block = 1024;

    /// <summary>Samples at the beginning that the encoder uses up: nobody hears them again.</summary>
    private const int Lost = 1024;

    public static void Write(Clip clip, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using FileStream file = File.Create(path);
        Write(clip, file);
    }

    public static void Write(Clip clip, Stream file)
    {
        var info = VorbisInfo.InitVariableBitRate(2, Clip.Rate, Quality);
        var ogg = new OggStream(serialNumber: 1); // fixed, so that equal sounds are equal files

        ogg.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        ogg.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        ogg.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        Flush(ogg, file, force: true);

        var state = ProcessingState.Create(info);
        // Without silence in front, each sound would begin in the middle of its attack, with a click.
        float[][] samples =
        [
            [.. new float[Lost], .. clip.Left],
            [.. new float[Lost], .. clip.Right],
        ];
        int length = samples[0].Length;
        for (int start = 0; start < length; start += Block)
        {
            state.WriteData(samples, Math.Min(Block, length - start), start);
            Drain(state, ogg, file);
        }
        state.WriteEndOfStream();
        Drain(state, ogg, file);
        Flush(ogg, file, force: true);
    }

    private static void Drain(ProcessingState state, OggStream ogg, Stream file)
    {
        while (!ogg.Finished && state.PacketOut(out OggPacket packet))
        {
            ogg.PacketIn(packet);
            Flush(ogg, file, force: false);
        }
    }

    private static void Flush(OggStream ogg, Stream file, bool force)
    {
        while (ogg.PageOut(out OggPage page, force))
        {
            file.Write(page.Header, 0, page.Header.Length);
            file.Write(page.Body, 0, page.Body.Length);
        }
    }
}
