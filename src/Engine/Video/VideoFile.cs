using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// A film: pictures as JPG, all of one size, and their sound as OGG.
/// <para>
/// The file: "KSTV", version 1, width, height, pictures per second, number of pictures, the length of each, length of the sound;
/// then the sound and the pictures.
/// </para>
/// </summary>
public sealed class VideoFile
{
    const int Version = 1,
        LargestSide = 4096;
    static readonly byte[] mark = "KSTV"u8.ToArray();

    readonly byte[] file;
    readonly int[] places;

    /// <summary>Throws an <see cref="InvalidDataException"/> when it is none, or not whole.</summary>
    public VideoFile(byte[] file)
    {
        this.file = file;
        try
        {
            using var reader = new BinaryReader(new MemoryStream(file, writable: false));
            if (!reader.ReadBytes(mark.Length).AsSpan().SequenceEqual(mark))
                throw new InvalidDataException("this is no film");
            if (reader.ReadByte() is var version and not Version)
                throw new InvalidDataException($"version {version} is unknown");
            Width = reader.ReadInt32();
            Height = reader.ReadInt32();
            Rate = reader.ReadSingle();
            var count = reader.ReadInt32();
            if (
                Width is < 1 or > LargestSide
                || Height is < 1 or > LargestSide
                || !(Rate is > 0 and < 1000)
                || count < 1
                || count > file.Length / 4
            )
                throw new InvalidDataException("its measures make no sense");
            places = new int[count + 1];
            for (var i = 1; i <= count; i++)
                places[i] = Size(reader);
            var sound = Size(reader);
            places[0] = (int)reader.BaseStream.Position + sound;
            for (var i = 1; i <= count; i++)
                places[i] = checked(places[i] + places[i - 1]);
            if (places[count] > file.Length)
                throw new InvalidDataException("its end is missing");
            if (sound > 0)
                Sound = new AudioClip(file[(places[0] - sound)..places[0]]);
        }
        catch (Exception e) when (e is EndOfStreamException or OverflowException)
        {
            throw new InvalidDataException("its end is missing", e);
        }
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Pictures a second.</summary>
    public float Rate { get; }
    public AudioClip? Sound { get; }
    public int Count => places.Length - 1;

    /// <summary>In seconds, as long as its pictures.</summary>
    public double Seconds => Count / (double)Rate;

    public ReadOnlySpan<byte> Picture(int i) => file.AsSpan(places[i], places[i + 1] - places[i]);

    static int Size(BinaryReader reader) =>
        reader.ReadInt32() is >= 0 and var length ? length : throw new InvalidDataException("its measures make no sense");

    public static void Write(Stream to, int width, int height, float rate, IReadOnlyList<byte[]> pictures, byte[]? sound = null)
    {
        using var writer = new BinaryWriter(to, Encoding.UTF8, leaveOpen: true);
        writer.Write(mark);
        writer.Write((byte)Version);
        writer.Write(width);
        writer.Write(height);
        writer.Write(rate);
        writer.Write(pictures.Count);
        foreach (var picture in pictures)
            writer.Write(picture.Length);
        writer.Write(sound?.Length ?? 0);
        writer.Write(sound ?? []);
        foreach (var picture in pictures)
            writer.Write(picture);
    }
}
