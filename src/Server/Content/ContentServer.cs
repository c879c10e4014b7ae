using System.Net;
using System.Text;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// Hands out the game's downloads as they lie in a folder. The configuration lies there as plain text and is enciphered when it is
/// asked for, so that a person can change it at any time.
/// </summary>
/// <param name="folders">A file comes from the first that has it.</param>
public sealed class ContentServer(params string[] folders)
{
    public const string Path = "/patch/";
    const string Configuration = "kestrinconfig";

    readonly string[] roots =
    [
        .. folders.Select(folder => System.IO.Path.GetFullPath(folder) + System.IO.Path.DirectorySeparatorChar),
    ];

    public HttpAnswer Answer(HttpRequest request)
    {
        // Behind a question mark stands a number that keeps others from answering with an old copy.
        var name = Uri.UnescapeDataString(request.Path.Split('?')[0][Path.Length..]);
        return roots.Select(root => Find(root, name)).FirstOrDefault(found => found != null)
            ?? HttpAnswer.Error(HttpStatusCode.NotFound);
    }

    static HttpAnswer? Find(string root, string name)
    {
        var file = name.Contains('\0') ? root : System.IO.Path.GetFullPath(System.IO.Path.Combine(root, name));
        if (!file.StartsWith(root, StringComparison.Ordinal))
            return null;
        try
        {
            if (System.IO.Path.GetFileName(file) == Configuration)
                return HttpAnswer.Ok(
                    Encoding.ASCII.GetBytes(
                        UBase64.EncryptBase64(
                            File.ReadAllBytes(file + ".xml"),
                            KestrinUtil.GetBundleKey(),
                            KestrinUtil.GetBundleIV()
                        )
                    )
                );
            return new HttpAnswer(
                HttpStatusCode.OK,
                [],
                new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete)
            );
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
