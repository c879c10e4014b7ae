using System.Text;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The nickname that logs in from this device, kept in a file of nothing but its letters.</summary>
public static class UUserNickID
{
    public const string userNickFileName = "UserNick.dat";

    /// <summary>Forgotten when the server refuses it; the file stays.</summary>
    public static string userNick = "";

    public static bool IsAlreadyUserNickID => ReadUserNickID() != "";

    /// <summary>The first name stays.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static void SetupUserNickFile(string inNick)
    {
        if (inNick == "" || IsAlreadyUserNickID)
            return;
        if (UStatices.WriteLocalFile(userNickFileName, Encoding.UTF8.GetBytes(inNick)) is { } error)
            Log.Warn($"{userNickFileName}: {error}");
        userNick = inNick;
    }

    /// <summary>Empty without a file that can be read.</summary>
    public static string ReadUserNickID() => UStatices.ReadLocalFileToString(userNickFileName) ?? "";

    [Obsolete(Uncalled.SoFar)]
    public static void DeleteUserNickIDFile()
    {
        Storage.Data.Delete(userNickFileName);
        userNick = "";
    }
}
