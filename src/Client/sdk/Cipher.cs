using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Keys that the SDK gives the game for this session, and its own use of them.</summary>
public sealed class Cipher(CipherType type, string secretKey, string vector)
{
    public CipherType CipherType => type;
    public string SecretKey => secretKey;
    public string AESInitialVector => vector;

    public string Encrypt(string clear) => Bridge.Text("hvg_cipher_encrypt", clear, type);

    public string Decrypt(string encrypted) => Bridge.Text("hvg_cipher_decrypt", encrypted, type);
}
