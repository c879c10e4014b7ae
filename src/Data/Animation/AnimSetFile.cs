using System.Collections;
using System.Collections.Concurrent;
using System.Formats.Nrbf;
using System.Numerics;
using System.Reflection;
using System.Runtime.Serialization;
using System.Text;

namespace Kestrin.Data;

/// <summary>
/// The stored form of an animation set: one object graph in the .NET binary remoting format. Reading only ever makes the record
/// classes of this folder, whatever a downloaded file names.
/// </summary>
public static class AnimSetFile
{
    /// <summary>A few bytes can claim an array of any length; a real set has dozens of entries.</summary>
    const int MostItems = 100_000;

    static readonly Dictionary<string, Type> notifies = NotifyKinds.Records.Values.ToDictionary(type => type.Name);
    static readonly ConcurrentDictionary<Type, FieldInfo[]> fields = [];

    /// <summary>The stored fields of a record, those of its base included.</summary>
    internal static FieldInfo[] FieldsOf(Type record) => fields.GetOrAdd(record, type => type.GetFields());

    public static byte[] Write(AnimSetData set) => new NrbfWriter().Write(set);

    /// <summary>Null when the bytes hold no whole set.</summary>
    public static AnimSetData? Read(byte[] bytes)
    {
        try
        {
            var root = NrbfDecoder.DecodeClassRecord(new MemoryStream(bytes, writable: false));
            return NameOf(root) == nameof(AnimSetData) ? (AnimSetData)Fill(new AnimSetData(), root) : null;
        }
        catch (Exception e)
            when (e
                    is SerializationException
                        or IOException
                        or InvalidCastException
                        or NotSupportedException
                        or KeyNotFoundException
                        or ArgumentException
                        or InvalidOperationException
                        or DecoderFallbackException
            )
        {
            return null;
        }
    }

    /// <summary>The class without its namespace and library, which play no part.</summary>
    static string NameOf(ClassRecord record) => record.TypeName.Name;

    static object Fill(object target, ClassRecord record)
    {
        foreach (var field in FieldsOf(target.GetType()))
            if (record.HasMember(field.Name) && record.GetRawValue(field.Name) is { } value)
                field.SetValue(target, Convert(field.FieldType, value));
        return target;
    }

    static object Convert(Type type, object value)
    {
        if (type.IsEnum)
            return Enum.ToObject(type, value is ClassRecord member ? member.GetInt32("value__") : (int)value);
        if (type == typeof(Quaternion))
            return Turn((ClassRecord)value);
        return value is ClassRecord record && type.IsGenericType ? ReadList(type, record) : value;
    }

    static Quaternion Turn(ClassRecord record) =>
        new(record.GetSingle("x"), record.GetSingle("y"), record.GetSingle("z"), record.GetSingle("w"));

    static IList ReadList(Type type, ClassRecord record)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        var element = type.GetGenericArguments()[0];
        if (record.GetArrayRecord("_items") is not SZArrayRecord<SerializationRecord> { Length: <= MostItems } items)
            throw new SerializationException();
        foreach (var item in items.GetArray().Take(record.GetInt32("_size")))
        {
            if (item is not ClassRecord entry)
                continue;
            var made = element.IsAbstract ? notifies.GetValueOrDefault(NameOf(entry)) : element;
            if (made != null)
                list.Add(Fill(Activator.CreateInstance(made)!, entry));
        }
        return list;
    }
}
