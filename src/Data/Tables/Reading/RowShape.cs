using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Kestrin.Data;

/// <summary>The field is filled from several columns: an array of numbers, or a list of groups.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class ColumnsAttribute(int count) : Attribute
{
    public int Count => count;
}

/// <summary>The column has another name in the file's header than its field.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class ColumnNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// The columns of a class and a method that makes it from a line. The method is put together once from the public fields, so that
/// a column is written down in one place and reading it costs no reflection.
/// </summary>
sealed class RowShape
{
    public delegate object Reader(ref RowReader line);

    static readonly ConcurrentDictionary<Type, RowShape> shapes = [];
    static readonly Dictionary<Type, MethodInfo> readers = typeof(RowReader)
        .GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        .Where(method => !method.IsSpecialName && !method.IsGenericMethod)
        .ToDictionary(method => method.ReturnType);

    /// <summary>In the file's order.</summary>
    public readonly FieldInfo[] Columns;

    public readonly Reader Read;

    RowShape(Type type)
    {
        Columns = InOrder(
            type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(field => field.DeclaringType != typeof(CSVData))
        );

        var method = new DynamicMethod("Read", typeof(object), [typeof(RowReader).MakeByRefType()], type, true);
        var code = method.GetILGenerator();
        code.Emit(OpCodes.Newobj, type.GetConstructor([])!);
        foreach (var column in Columns)
        {
            var reader = ReaderOf(column.FieldType);
            code.Emit(OpCodes.Dup);
            code.Emit(OpCodes.Ldarg_0);
            if (reader.GetParameters().Length > 0)
                code.Emit(OpCodes.Ldc_I4, column.GetCustomAttribute<ColumnsAttribute>()!.Count);
            code.Emit(OpCodes.Call, reader);
            code.Emit(OpCodes.Stfld, column);
        }
        code.Emit(OpCodes.Ret);
        Read = method.CreateDelegate<Reader>();
    }

    public static RowShape Of(Type type) => shapes.GetOrAdd(type, static type => new RowShape(type));

    /// <summary>The names that the file's header gives the columns.</summary>
    public IEnumerable<string> ColumnNames => Columns.SelectMany(NamesOf);

    static IEnumerable<string> NamesOf(FieldInfo field)
    {
        if (field.GetCustomAttribute<ColumnsAttribute>() is not { } columns)
            return [field.GetCustomAttribute<ColumnNameAttribute>()?.Name ?? field.Name];
        var numbers = Enumerable.Range(1, columns.Count);
        return field.FieldType.IsArray
            ? numbers.Select(number => $"{field.Name}_{number}")
            : numbers.SelectMany(_ => Of(field.FieldType.GetGenericArguments()[0]).ColumnNames);
    }

    /// <summary>Fields as they are declared.</summary>
    public static FieldInfo[] InOrder(IEnumerable<FieldInfo> fields) => [.. fields.OrderBy(field => field.MetadataToken)];

    static MethodInfo ReaderOf(Type kind) =>
        readers.TryGetValue(kind, out var reader) ? reader
        : kind.IsEnum ? typeof(RowReader).GetMethod(nameof(RowReader.Enum))!.MakeGenericMethod(kind)
        : typeof(RowReader).GetMethod(nameof(RowReader.Groups))!.MakeGenericMethod(kind.GetGenericArguments());
}
