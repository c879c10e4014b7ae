using System.IO.Enumeration;
using System.Security.Cryptography;
using System.Text;
using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Studio;

/// <summary>
/// Tells in a moment that a folder still holds all that was made in it: neither the game's code nor a file on either side has
/// changed since. Without it each start of the game would read all content anew to find that out.
/// </summary>
/// <param name="made">Where the mark lies, too.</param>
/// <param name="key">What else decides what is made.</param>
sealed class BuildMark(string source, string made, string key = "")
{
    const string FileName = ".mark";

    static readonly string code = string.Join(
        ' ',
        from type in (Type[])[typeof(World), typeof(UGameTableManager), typeof(ULocalPlayer), typeof(BuildMark)]
        select type.Module.ModuleVersionId
    );

    /// <summary>As it is before the work begins: what changes meanwhile is noticed the next time.</summary>
    readonly string before = $"{code} {key} {Describe(source)}";

    string MarkFile => Path.Combine(made, FileName);

    /// <summary>How many steps made it all; nothing when one of them may have to run again.</summary>
    public int? Steps
    {
        get
        {
            try
            {
                return File.Exists(MarkFile) && File.ReadAllText(MarkFile).Split(' ') is [var text, var steps] && text == Text()
                    ? int.Parse(steps)
                    : null;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // Another game that has just been started may be building the same content.
                return null;
            }
        }
    }

    public void Set(int steps) => File.WriteAllText(MarkFile, $"{Text()} {steps}");

    string Text() => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{before} {Describe(made)}")));

    /// <summary>Names, sizes and times of all files but those of the build itself, which begin with a dot.</summary>
    static string Describe(string folder)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = 0 };
        var files = new FileSystemEnumerable<string>(
            folder,
            (ref FileSystemEntry file) =>
                $"{file.ToSpecifiedFullPath()[folder.Length..]} {file.Length} {file.LastWriteTimeUtc.Ticks}",
            options
        )
        {
            ShouldIncludePredicate = (ref FileSystemEntry file) => !file.IsDirectory && !file.FileName.StartsWith('.'),
        };
        return string.Join('\n', files.Order(StringComparer.Ordinal));
    }
}
