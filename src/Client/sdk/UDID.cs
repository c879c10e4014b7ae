/*
 * Gives the installation a random number and keeps it in an encrypted file. GetValue looks in the
 * field Udid, then in the file, and creates a number only when both are empty.
 */
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A number that this installation gives itself and keeps.</summary>
public static class UDID
{
    const string udidFileName = "UserID.dat";

    static string Udid = "";

    public static bool IsAlreadyUDID => ReadUDID() != "";

    public static string GetPath() => Path.Combine(UGameStatices.KestrinDataPath, udidFileName);

    public static string GetValue()
    {
        if (Udid == "")
            Udid = ReadUDID();
        return Udid == "" ? CreateUDID() : Udid;
    }

    /// <summary>Empty without a file of this device.</summary>
    public static string ReadUDID()
    {
        // A file that can't be decrypted counts as none, so GetValue then replaces it with a new
        // number.
        try
        {
            return Storage.Data.Read(udidFileName) is { } block ? Encoding.UTF8.GetString(Cipher().Decrypt(block)) : "";
        }
        catch (InvalidDataException e)
        {
            Log.Warn($"{udidFileName}: {e.Message}");
            return "";
        }
    }

    /// <summary>A new number, also when there is one.</summary>
    public static string CreateUDID()
    {
        // 32 hexadecimal digits without hyphens. The field is set before the file, so after a
        // failed write the number still holds for this run.
        Udid = Guid.NewGuid().ToString("N");
        if (UStatices.WriteLocalFile(udidFileName, Cipher().Encrypt(Encoding.UTF8.GetBytes(Udid))) is { } error)
            Log.Warn($"{udidFileName}: {error}");
        return Udid;
    }

    [Obsolete(Uncalled.SoFar)]
    public static void DeleteUDID()
    {
        Storage.Data.Delete(udidFileName);
        Udid = "";
    }

    static XXTEA Cipher()
    {
        // The 16 bytes of the hash make the four 32-bit parts of the key. Another deviceFileKey
        // makes existing files unreadable.
        var key = MemoryMarshal.Cast<byte, uint>(MD5.HashData(Encoding.UTF8.GetBytes(GameSettings.Current.deviceFileKey)));
        return new XXTEA(key[0], key[1], key[2], key[3]);
    }
}
