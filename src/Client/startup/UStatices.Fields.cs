using System.Globalization;
using System.Reflection;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Fills the fields of records from texts, by name.</summary>
public static partial class UStatices
{
    public static FieldInfo? FindFieldInfo(string? name, FieldInfo[] fields) => Array.Find(fields, field => field.Name == name);

    /// <summary>A text that doesn't fit leaves the field as it is; so does a field that no text can fill.</summary>
    public static void SetFieldValue(object target, FieldInfo field, string text)
    {
        try
        {
            if (field.FieldType.IsEnum)
                field.SetValue(target, Enum.Parse(field.FieldType, text));
            else if (field.FieldType.IsPrimitive || field.FieldType == typeof(string))
                field.SetValue(target, Convert.ChangeType(text, field.FieldType, CultureInfo.InvariantCulture));
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException)
        {
            Log.Error($"SetFieldValue - Error: {field.Name} is no '{text}'");
        }
    }

    /// <summary>The text that would fill the field with its value; empty for a field that no text can fill.</summary>
    public static string GetFieldValue(object target, FieldInfo field)
    {
        try
        {
            return field.GetValue(target) is { } value && (value is string or Enum || field.FieldType.IsPrimitive)
                ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? ""
                : "";
        }
        catch (ArgumentException)
        {
            Log.Error($"GetFieldValue - Error: {target.GetType().Name} has no {field.Name}");
            return "";
        }
    }
}
