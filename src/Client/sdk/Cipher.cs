using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Keys that the SDK gives the game for this session, and its own use of them.</summary>
public sealed class Cipher(CipherType type, string secretKey, string vector)
{
    static readonly Feature<ICipher> cipher = new();

    public CipherType CipherType => type;
    public string SecretKey => secretKey;
    public string AESInitialVector => vector;

    public string Encrypt(string clear) => cipher.Use().Encrypt(clear, type);

    public string Decrypt(string encrypted) => cipher.Use().Decrypt(encrypted, type);
}

public interface ICipher
{
    string Encrypt(string clear, CipherType type);
    string Decrypt(string encrypted, CipherType type);
}

public sealed class CipherAndroid : ICipher
{
    public string Encrypt(string clear, CipherType type) => Bridge.Text("hvg_cipher_encrypt", clear, type);

    public string Decrypt(string encrypted, CipherType type) => Bridge.Text("hvg_cipher_decrypt", encrypted, type);
}

/// <summary>Knows no cipher, so it gives nothing away.</summary>
public sealed class CipherPlatform : ICipher
{
    public string Encrypt(string clear, CipherType type) => "";

    public string Decrypt(string encrypted, CipherType type) => "";
}
