using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Kestrin.Data;

/// <summary>
/// The bytes of a message, being written or being read. Each method moves one field in the direction that this wire was
/// opened for, so a message names its fields once for both. Numbers are little-endian, texts UTF-8. Reading malformed
/// bytes throws <see cref="InvalidDataException"/>, always before memory is taken for a length that the bytes only claim.
/// </summary>
public sealed class Wire
{
    /// <summary>Messages may carry messages; three levels are in use. Without a limit a short body overflows the stack.</summary>
    const int NestingLimit = 8;

    byte[] bytes;
    int position;
    int end;
    int nesting;

    Wire(byte[] bytes, int position, int end, bool writing)
    {
        this.bytes = bytes;
        this.position = position;
        this.end = end;
        IsWriting = writing;
    }

    public static Wire Writer(int capacity = 256) => new(new byte[capacity], 0, capacity, true);

    public static Wire Reader(ArraySegment<byte> bytes) => new(bytes.Array!, bytes.Offset, bytes.Offset + bytes.Count, false);

    public bool IsWriting { get; }

    public int Position => position;

    public ReadOnlySpan<byte> Written => bytes.AsSpan(0, position);

    /// <summary>Makes a writer ready for the next message; it keeps its memory.</summary>
    public void Clear() => position = 0;

    int Remaining => end - position;

    // Numbers and dates

    public void Bool(ref bool value)
    {
        var number = (byte)(value ? 1 : 0);
        Plain(ref number);
        value = number != 0;
    }

    public void Byte(ref byte value) => Plain(ref value);

    public void Short(ref short value) => Plain(ref value);

    public void UShort(ref ushort value) => Plain(ref value);

    public void Int(ref int value) => Plain(ref value);

    public void UInt(ref uint value) => Plain(ref value);

    public void Long(ref long value) => Plain(ref value);

    public void Float(ref float value) => Plain(ref value);

    public void Double(ref double value) => Plain(ref value);

    /// <summary>The low byte of an enumeration of any width; a value without a name passes unchanged.</summary>
    public void Byte<T>(ref T value)
        where T : unmanaged, Enum => Narrow<T, byte>(ref value);

    public void Short<T>(ref T value)
        where T : unmanaged, Enum => Narrow<T, short>(ref value);

    public void UShort<T>(ref T value)
        where T : unmanaged, Enum => Narrow<T, ushort>(ref value);

    public void Int<T>(ref T value)
        where T : unmanaged, Enum => Narrow<T, int>(ref value);

    /// <summary>A date with its kind. A local date travels as UTC and arrives in the reader's local time.</summary>
    public void Date(ref DateTime value)
    {
        var raw = IsWriting ? value.ToBinary() : 0;
        Plain(ref raw);
        if (!IsWriting)
            value = ToDate(raw);
    }

    /// <summary>A date as plain ticks: it arrives without its kind.</summary>
    public void Ticks(ref DateTime value)
    {
        var raw = value.Ticks;
        Plain(ref raw);
        if (!IsWriting)
            value = ToDate(raw);
    }

    static DateTime ToDate(long raw)
    {
        try
        {
            return DateTime.FromBinary(raw);
        }
        catch (ArgumentException)
        {
            throw new InvalidDataException($"0x{raw:X} is no date");
        }
    }

    // Texts

    /// <summary>The usual text: its length in characters, then in bytes, then its bytes. Missing and empty are one.</summary>
    public void Text(ref string value)
    {
        var characters = value?.Length ?? 0;
        Plain(ref characters);
        if (characters <= 0)
        {
            value = "";
        }
        else if (IsWriting)
        {
            Reserve(sizeof(int) + Encoding.UTF8.GetMaxByteCount(characters));
            var count = Encoding.UTF8.GetBytes(value, bytes.AsSpan(position + sizeof(int)));
            Plain(ref count);
            position += count;
        }
        else
        {
            var count = 0;
            Plain(ref count);
            if (count < 1)
                throw new InvalidDataException("a text without bytes");
            value = Encoding.UTF8.GetString(Take(count));
        }
    }

    /// <summary>A text of the purchase and login messages: its length in characters, then a raw text.</summary>
    public void CountedText(ref string value)
    {
        var characters = value?.Length ?? 0;
        Plain(ref characters);
        if (characters <= 0)
            value = "";
        else
            RawText(ref value!);
    }

    /// <summary>
    /// A text after its length in bytes, seven bits at a time. It has no form for a missing text: such a field starts as
    /// null, and the sender has to set it.
    /// </summary>
    public void RawText(ref string value)
    {
        if (IsWriting)
        {
            ArgumentNullException.ThrowIfNull(value);
            var count = Encoding.UTF8.GetByteCount(value);
            var rest = (uint)count;
            for (; rest > 0x7F; rest >>= 7)
                WriteByte((byte)(rest | 0x80));
            WriteByte((byte)rest);
            Reserve(count);
            position += Encoding.UTF8.GetBytes(value, bytes.AsSpan(position));
        }
        else
        {
            var count = 0L;
            for (var shift = 0; ; shift += 7)
            {
                byte group = 0;
                Plain(ref group);
                count |= (long)(group & 0x7F) << shift;
                if (group < 0x80)
                    break;
                if (shift == 28)
                    throw new InvalidDataException("a text length of more than five bytes");
            }
            value = Encoding.UTF8.GetString(Take(count));
        }
    }

    void WriteByte(byte value) => Plain(ref value);

    /// <summary>Bytes after their count. An empty array arrives as none; a missing one cannot be written.</summary>
    public void Bytes(ref byte[]? value)
    {
        if (IsWriting)
            ArgumentNullException.ThrowIfNull(value);
        var count = value?.Length ?? 0;
        Plain(ref count);
        if (IsWriting)
            Plain(value.AsSpan());
        else
            value = count < 1 ? null : Take(count).ToArray();
    }

    // Records and messages

    /// <summary>The fields of a record. A missing record is replaced by a new one, so it always has its place.</summary>
    public void Record<T>(ref T record)
        where T : Protocol, new()
    {
        record ??= new T();
        record.Fields(this);
    }

    /// <summary>Two records that only come together: when one is missing, new ones replace both.</summary>
    public void Records<T1, T2>(ref T1 first, ref T2 second)
        where T1 : Protocol, new()
        where T2 : Protocol, new()
    {
        if (first is null || second is null)
        {
            first = new T1();
            second = new T2();
        }
        first.Fields(this);
        second.Fields(this);
    }

    /// <summary>A whole message: its id, then its fields. An unknown id gives none, and the fields behind it stay unread.</summary>
    public void Message(ref Protocol? message)
    {
        if (IsWriting)
        {
            Protocol.Serialize(this, message);
            return;
        }
        if (nesting == NestingLimit)
            throw new InvalidDataException("messages nested too deeply");
        nesting++;
        message = Protocol.DeserializeProtocol(this);
        nesting--;
    }

    // Lists and maps: a 16-bit count, then the elements

    public void List<T>(ref List<T> list)
        where T : Protocol, new()
    {
        var count = Count(list);
        if (IsWriting)
        {
            for (var i = 0; i < count; i++)
                list[i].Fields(this);
            return;
        }
        list = new List<T>(Math.Min(count, Remaining));
        for (var i = 0; i < count; i++)
        {
            var record = new T();
            record.Fields(this);
            list.Add(record);
        }
    }

    /// <summary>A list of numbers, or of an enumeration in its own width.</summary>
    public void Numbers<T>(ref List<T> list)
        where T : unmanaged
    {
        var count = Count(list);
        if (IsWriting)
        {
            Plain(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(list)));
            return;
        }
        var elements = Take(count * (long)Unsafe.SizeOf<T>());
        list = new List<T>(count);
        CollectionsMarshal.SetCount(list, count);
        elements.CopyTo(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(list)));
    }

    public void RawTexts(ref List<string> list) => Items(ref list, static (Wire wire, ref string text) => wire.RawText(ref text));

    /// <summary>Whole messages. Behind an unknown one nothing can be read, so it fails the whole list.</summary>
    public void Messages(ref List<Protocol> list) =>
        Items(
            ref list,
            static (Wire wire, ref Protocol message) =>
            {
                Protocol? whole = message;
                wire.Message(ref whole);
                message = whole ?? throw new InvalidDataException("an unknown message in a list");
            }
        );

    public delegate void Item<T>(Wire wire, ref T value);

    void Items<T>(ref List<T> list, Item<T> item)
    {
        var count = Count(list);
        var items = IsWriting ? list : new List<T>(Math.Min(count, Remaining));
        for (var i = 0; i < count; i++)
        {
            var value = IsWriting ? items[i] : default!;
            item(this, ref value);
            if (!IsWriting)
                items.Add(value);
        }
        list = items;
    }

    /// <summary>A map: each key, followed by the value as <paramref name="item"/> moves it. No key may come twice.</summary>
    public void Map<TKey, TValue>(ref Dictionary<TKey, TValue> map, Item<TValue> item)
        where TKey : unmanaged => Map(ref map, static (wire, ref key) => wire.Plain(ref key), item);

    /// <summary>The same for keys that are records.</summary>
    public void Map<TKey, TValue>(ref Dictionary<TKey, TValue> map, Item<TKey> keyItem, Item<TValue> item)
        where TKey : notnull
    {
        var count = Count(map);
        if (IsWriting)
        {
            if (count == 0)
                return;
            foreach (var (key, value) in map)
            {
                var writtenKey = key;
                var writtenValue = value;
                keyItem(this, ref writtenKey);
                item(this, ref writtenValue);
            }
            return;
        }
        map = new Dictionary<TKey, TValue>(Math.Min(count, Remaining));
        for (var i = 0; i < count; i++)
        {
            TKey key = default!;
            TValue value = default!;
            keyItem(this, ref key);
            item(this, ref value);
            if (!map.TryAdd(key, value))
                throw new InvalidDataException($"key {key} comes twice");
        }
    }

    int Count(System.Collections.ICollection? items)
    {
        var count = items?.Count ?? 0;
        if (count > ushort.MaxValue)
            throw new InvalidOperationException($"{count} elements: a message holds at most {ushort.MaxValue} in one list");
        var number = (ushort)count;
        Plain(ref number);
        return number;
    }

    // Bytes

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Plain<T>(ref T value)
        where T : unmanaged
    {
        if (Remaining < Unsafe.SizeOf<T>())
            Reserve(Unsafe.SizeOf<T>());
        ref var place = ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(bytes), position);
        if (IsWriting)
            Unsafe.WriteUnaligned(ref place, value);
        else
            value = Unsafe.ReadUnaligned<T>(ref place);
        position += Unsafe.SizeOf<T>();
    }

    void Plain(ReadOnlySpan<byte> value)
    {
        Reserve(value.Length);
        value.CopyTo(bytes.AsSpan(position));
        position += value.Length;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Narrow<T, TWire>(ref T value)
        where T : unmanaged, Enum
        where TWire : unmanaged, INumber<TWire>
    {
        var number = default(TWire);
        if (IsWriting)
            number = Unsafe.As<T, TWire>(ref value);
        Plain(ref number);
        if (IsWriting)
            return;
        var wide = int.CreateTruncating(number);
        value = Unsafe.As<int, T>(ref wide);
    }

    ReadOnlySpan<byte> Take(long count)
    {
        if (count > Remaining)
            throw EndOfData();
        position += (int)count;
        return bytes.AsSpan(position - (int)count, (int)count);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    void Reserve(int count)
    {
        if (Remaining >= count)
            return;
        if (!IsWriting)
            throw EndOfData();
        Array.Resize(ref bytes, Math.Max(bytes.Length * 2, position + count));
        end = bytes.Length;
    }

    static InvalidDataException EndOfData() => new("the message ends before its last field");
}
