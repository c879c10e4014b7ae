/*
 * Turns an object graph into the bytes of one binary remoting stream. Write numbers the root,
 * queues it and takes entries until the queue is empty; writing an entry can queue the objects it
 * refers to, so the output runs breadth first. WriteRecord and WriteList reduce their object to
 * named members for WriteClass, which passes the values on to WriteValue. Stream, numbers and
 * described classes last as long as the instance, so each graph needs a new one.
 */
using System.Collections;
using System.Numerics;

namespace Kestrin.Data;

/// <summary>
/// Writes a graph of plain records in the .NET binary remoting format, [MS-NRBF]. Lists, their arrays and the records in them
/// stand one after the other and refer to each other by number; texts and enumeration members stand where they belong.
/// </summary>
sealed class NrbfWriter
{
    const string Library = "Kestrin.Data";
    const int LibraryId = 1;

    enum Record : byte
    {
        Header = 0,
        ClassWithId = 1,
        SystemClass = 4,
        Class = 5,
        Text = 6,
        Array = 7,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
    }

    enum Kind : byte
    {
        Primitive = 0,
        Text = 1,
        SystemClass = 3,
        Class = 4,
    }

    /// <summary>
    /// The format's code for each type that is written bare. A type added here needs its own case
    /// in WriteValue too, or its value is queued as a record.
    /// </summary>
    static readonly Dictionary<Type, byte> primitives = new()
    {
        [typeof(bool)] = 1,
        [typeof(int)] = 8,
        [typeof(float)] = 11,
        [typeof(DateTime)] = 13,
    };

    readonly MemoryStream stream = new();
    readonly BinaryWriter writer;
    /// <summary>
    /// Objects already referred to by number but not yet written. Nothing recognises an object met
    /// before: one reached twice is written twice, and a cycle would never end.
    /// </summary>
    readonly Queue<(int Id, object Value)> waiting = [];

    /// <summary>The first record of each class describes its members; later ones point to it.</summary>
    readonly Dictionary<string, int> described = [];
    /// <summary>
    /// The library takes 1, so the root gets 2, and a text and a list in its fields would get 3 and
    /// 4.
    /// </summary>
    int lastId = LibraryId;

    public NrbfWriter() => writer = new(stream);

    public byte[] Write(object root)
    {
        var id = ++lastId;
        Put(Record.Header);
        foreach (var number in (ReadOnlySpan<int>)[id, -1, 1, 0])
            writer.Write(number); // root, no header, version 1.0
        Put(Record.Library);
        writer.Write(LibraryId);
        writer.Write(Library);
        waiting.Enqueue((id, root));
        while (waiting.TryDequeue(out var next))
        {
            // Arrays come first because they implement IList too, but have no generic argument for
            // WriteList to read.
            if (next.Value is Array array)
                WriteArray(next.Id, array);
            else if (next.Value is IList list)
                WriteList(next.Id, list);
            else
                WriteRecord(next.Id, next.Value);
        }
        Put(Record.End);
        return stream.ToArray();
    }

    void Put(Record record) => writer.Write((byte)record);

    void WriteRecord(int id, object record)
    {
        // Declared field types are used, not those of the values, so a null field still has a kind
        // to describe.
        var members = Array.ConvertAll(AnimSetFile.FieldsOf(record.GetType()), f => (f.Name, f.FieldType, f.GetValue(record)));
        WriteClass(id, record.GetType().Name, members);
    }

    void WriteList(int id, IList list)
    {
        var element = list.GetType().GetGenericArguments()[0];
        // The copy is exactly as long as the list, so _items has no spare slots and _size equals
        // its length.
        var items = Array.CreateInstance(element, list.Count);
        list.CopyTo(items, 0);
        WriteClass(
            id,
            $"System.Collections.Generic.List`1[[{element.Name}, {Library}]]",
            [("_items", items.GetType(), items), ("_size", typeof(int), list.Count), ("_version", typeof(int), 0)],
            isSystem: true
        );
    }

    void WriteClass(int id, string name, (string Name, Type Type, object? Value)[] members, bool isSystem = false)
    {
        // The name alone decides whether a class is known, so it must stand for one set of members
        // in one order. A later record holds just its own number, the first one's number and the
        // values.
        if (described.TryGetValue(name, out var first))
        {
            Put(Record.ClassWithId);
            writer.Write(id);
            writer.Write(first);
        }
        else
        {
            described[name] = id;
            Put(isSystem ? Record.SystemClass : Record.Class);
            writer.Write(id);
            writer.Write(name);
            writer.Write(members.Length);
            foreach (var member in members)
                writer.Write(member.Name);
            // All kinds come before all details, and a text has no detail; merging the two loops
            // would break the layout.
            foreach (var member in members)
                writer.Write((byte)KindOf(member.Type));
            foreach (var member in members)
                WriteDetail(member.Type);
            if (!isSystem)
                writer.Write(LibraryId);
        }
        foreach (var (_, type, value) in members)
            WriteValue(type, value);
    }

    static Kind KindOf(Type type) =>
        primitives.ContainsKey(type) ? Kind.Primitive
        : type == typeof(string) ? Kind.Text
        : type.IsGenericType ? Kind.SystemClass
        : Kind.Class;

    void WriteDetail(Type type)
    {
        switch (KindOf(type))
        {
            case Kind.Primitive:
                writer.Write(primitives[type]);
                break;
            case Kind.SystemClass:
                writer.Write($"System.Collections.Generic.List`1[[{type.GetGenericArguments()[0].Name}, {Library}]]");
                break;
            case Kind.Class:
                writer.Write(type.Name);
                writer.Write(LibraryId);
                break;
        }
    }

    void WriteValue(Type type, object? value)
    {
        // Bools, numbers and times go out without a record byte, as the class description already
        // gives their type; all else starts with one.
        switch (value)
        {
            case null:
                Put(Record.Null);
                break;
            case bool flag:
                writer.Write(flag);
                break;
            case int number:
                writer.Write(number);
                break;
            case float number:
                writer.Write(number);
                break;
            case DateTime time:
                writer.Write(time.ToBinary());
                break;
            case string text:
                Put(Record.Text);
                writer.Write(++lastId);
                writer.Write(text);
                break;
            case Enum member:
                // Members of enumerations stand inline under a negative number: with lastId at 4
                // this one becomes -5, and later members of that type point back to -5. The
                // unboxing cast needs an enumeration based on int.
                WriteClass(-++lastId, type.Name, [("value__", typeof(int), (int)value)]);
                break;
            case Quaternion q:
                WriteClass(
                    -++lastId,
                    type.Name,
                    [("x", typeof(float), q.X), ("y", typeof(float), q.Y), ("z", typeof(float), q.Z), ("w", typeof(float), q.W)]
                );
                break;
            default:
                Put(Record.Reference);
                writer.Write(++lastId);
                waiting.Enqueue((lastId, value));
                break;
        }
    }

    void WriteArray(int id, Array items)
    {
        var element = items.GetType().GetElementType()!;
        Put(Record.Array);
        writer.Write(id);
        writer.Write((byte)0); // one dimension, counted from 0
        writer.Write(1);
        writer.Write(items.Length);
        // Elements are declared as a class of the library, which fits records and enumerations but
        // not bare numbers or texts.
        writer.Write((byte)Kind.Class);
        writer.Write(element.Name);
        writer.Write(LibraryId);
        foreach (var item in items)
            WriteValue(element, item);
    }
}
