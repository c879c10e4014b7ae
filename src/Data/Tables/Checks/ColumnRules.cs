namespace Kestrin.Data;

/// <summary>What <see cref="TableCheck"/> asks of a column. Of several rules on one column a value must keep to one.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class, AllowMultiple = true)]
public abstract class ColumnRule : Attribute
{
    /// <summary>What is wrong with the value, or nothing.</summary>
    internal abstract string? Mistake(object row, object value, TableCheck check);

    /// <summary>The numbers of a column, which may hold several between slashes.</summary>
    protected static IEnumerable<int> Numbers(object value) =>
        value switch
        {
            int number => [number],
            string text => CellText.Ints(text),
            IEnumerable<int> numbers => numbers,
            _ => [],
        };
}

/// <summary>A number that names a row; 0 and less name none.</summary>
public abstract class ReferenceRule : ColumnRule
{
    protected abstract (Type? Table, string Column) Target(object row);

    internal override string? Mistake(object row, object value, TableCheck check)
    {
        var (table, column) = Target(row);
        if (table == null)
            return null;
        var missing = Numbers(value).Where(number => number > 0 && !check.Has(table, column, number)).ToList();
        return missing.Count == 0 ? null : $"{string.Join(", ", missing)} is no {column} in {check.FilesOf(table)}";
    }
}

/// <summary>Names a row of that class, by its id or by another column.</summary>
public sealed class RowAttribute<T>(string column = nameof(CSVData.id)) : ReferenceRule
    where T : CSVData
{
    protected override (Type?, string) Target(object row) => (typeof(T), column);
}

/// <summary>A text of the game.</summary>
public sealed class TextAttribute : ReferenceRule
{
    protected override (Type?, string) Target(object row) => (typeof(UTable_GameStrings), nameof(CSVData.id));
}

/// <summary>A picture of either kind.</summary>
public class ImageAttribute : ReferenceRule
{
    protected virtual UGameDefine.EImageType? Kind => null;

    protected override (Type?, string) Target(object row) => (typeof(UTable_GameImage), nameof(CSVData.id));

    internal override string? Mistake(object row, object value, TableCheck check)
    {
        if (base.Mistake(row, value, check) is { } mistake)
            return mistake;
        var found = check.KindOfImage((int)value);
        return Kind == null || found == null || found == Kind ? null : $"{value} is a {found}, not a {Kind}";
    }
}

/// <summary>A picture that screens show by itself: portraits, backgrounds.</summary>
public sealed class TextureAttribute : ImageAttribute
{
    protected override UGameDefine.EImageType? Kind => UGameDefine.EImageType.Texture;
}

/// <summary>A picture that screens take from an atlas: icons, badges.</summary>
public sealed class SpriteAttribute : ImageAttribute
{
    protected override UGameDefine.EImageType? Kind => UGameDefine.EImageType.Sprite;
}

/// <summary>An item, hero or orb, as another column says.</summary>
public sealed class RewardAttribute(string kindColumn) : ReferenceRule
{
    protected override (Type?, string) Target(object row)
    {
        var table = (int)row.GetType().GetField(kindColumn)!.GetValue(row)! switch
        {
            (int)eTableType.ITEM or 4 => typeof(UTable_Item),
            (int)eTableType.UNIT => typeof(UTable_Unit),
            (int)eTableType.ORB => typeof(UTable_OrbTable),
            _ => null,
        };
        return (table, nameof(CSVData.id));
    }
}

/// <summary>A number that stands for a member of an enumeration.</summary>
public sealed class ValuesAttribute<T> : ColumnRule
    where T : struct, Enum
{
    static readonly HashSet<int> known = [.. Enum.GetValues<T>().Select(member => Convert.ToInt32(member))];

    internal override string? Mistake(object row, object value, TableCheck check)
    {
        var strange = Numbers(value).Except(known).ToList();
        return strange.Count == 0 ? null : $"{string.Join(", ", strange)} is no value of {typeof(T).Name}";
    }
}

/// <summary>The name of a member of an enumeration, one of a few other words, or nothing.</summary>
public sealed class NamesAttribute<T>(params string[] others) : ColumnRule
    where T : struct, Enum
{
    internal override string? Mistake(object row, object value, TableCheck check) =>
        CellText.IsNone((string)value) || others.Contains(value) || Enum.IsDefined(typeof(T), value)
            ? null
            : $"{value} is no member of {typeof(T).Name}";
}

/// <summary>Three numbers between slashes, or nothing.</summary>
public sealed class VectorAttribute : ColumnRule
{
    internal override string? Mistake(object row, object value, TableCheck check) =>
        value is string text && !CellText.IsNone(text) && text.Split('/').Count(part => float.TryParse(part, out _)) != 3
            ? $"'{text}' is not x/y/z"
            : null;
}

/// <summary>What <see cref="TableCheck"/> asks of a table's ids as a whole.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public abstract class TableRule : Attribute
{
    /// <summary>The ids that are missing.</summary>
    internal abstract IEnumerable<int> Missing(ICollection<int> ids);
}

/// <summary>The ids run from 1 on without a gap.</summary>
public sealed class UnbrokenAttribute : TableRule
{
    internal override IEnumerable<int> Missing(ICollection<int> ids) =>
        Enumerable.Range(1, ids.DefaultIfEmpty().Max()).Except(ids);
}

/// <summary>There is a row for each member of an enumeration.</summary>
public sealed class HoldsAttribute<T> : TableRule
    where T : struct, Enum
{
    internal override IEnumerable<int> Missing(ICollection<int> ids) =>
        Enum.GetValues<T>().Select(member => Convert.ToInt32(member)).Where(id => id > 0).Except(ids);
}
