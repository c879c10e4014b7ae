using System.Globalization;
using System.Runtime.CompilerServices;

namespace Kestrin.Data;

/// <summary>A column that the game leaves unread; as a field it keeps the column's place.</summary>
public readonly struct Unread;

/// <summary>
/// Takes the fields of a line one after the other. <see cref="RowShape"/> finds the method for a column by its return type.
/// </summary>
ref struct RowReader(ReadOnlySpan<char> line)
{
    // Copied into the reading method of each class, this code would make the first load more than twice as slow.
    const MethodImplOptions Once = MethodImplOptions.NoInlining;

    ReadOnlySpan<char> rest = line;

    /// <summary>Number of the last field taken, from 0.</summary>
    public int Column { get; private set; } = -1;

    public bool AtEnd { get; private set; }

    ReadOnlySpan<char> Next()
    {
        Column++;
        if (AtEnd)
            throw new FormatException("the line ends before this column");
        var end = rest.IndexOf(';');
        AtEnd = end < 0;
        var field = AtEnd ? rest : rest[..end];
        rest = AtEnd ? default : rest[(end + 1)..];
        return field;
    }

    [MethodImpl(Once)]
    public int Int() => Int(Next());

    [MethodImpl(Once)]
    public long Long() =>
        long.TryParse(Next(), CultureInfo.InvariantCulture, out var value) ? value : throw Bad("a whole number");

    [MethodImpl(Once)]
    public float Float() =>
        float.TryParse(Next(), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : throw Bad("a number");

    [MethodImpl(Once)]
    public bool Bool() => BooleanParse(Next());

    /// <summary>Any number but 0 is true, too.</summary>
    static bool BooleanParse(ReadOnlySpan<char> text)
    {
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var number))
            return number != 0;
        return bool.TryParse(text, out var value) ? value : throw Bad("true, false or a number");
    }

    [MethodImpl(Once)]
    public string Text()
    {
        var field = Next();
        return field.SequenceEqual(UGameTableManager.INVALID_STRING) ? UGameTableManager.INVALID_STRING : field.ToString();
    }

    [MethodImpl(Once)]
    public T Enum<T>()
        where T : struct, Enum =>
        System.Enum.TryParse<T>(Next(), out var value) ? value : throw Bad($"a member of {typeof(T).Name}");

    /// <summary>Whole numbers between slashes; a piece without one fails.</summary>
    public List<int> Ints()
    {
        var field = Next();
        var numbers = new List<int>();
        foreach (var piece in field.Split('/'))
            numbers.Add(Int(field[piece]));
        return numbers;
    }

    [MethodImpl(Once)]
    public Unread Skip()
    {
        Next();
        return default;
    }

    /// <summary>One number from each of the next columns.</summary>
    public int[] IntColumns(int count)
    {
        var numbers = new int[count];
        for (var i = 0; i < count; i++)
            numbers[i] = Int();
        return numbers;
    }

    /// <summary>Groups of columns side by side. A group that starts with 0 is empty and may hold anything.</summary>
    public List<T> Groups<T>(int count)
    {
        var shape = RowShape.Of(typeof(T));
        var groups = new List<T>(count);
        for (var i = 0; i < count; i++)
        {
            var start = this;
            if (Int() != 0)
            {
                this = start;
                groups.Add((T)shape.Read(ref this));
            }
            else
                for (var skipped = 1; skipped < shape.Columns.Length; skipped++)
                    Next();
        }
        return groups;
    }

    static int Int(ReadOnlySpan<char> text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : throw Bad("a whole number");

    static FormatException Bad(string wanted) => new($"holds no value of its kind: {wanted}");
}
