/*
 * Checks the JSON reader and writer, including comments and messages for damaged text, and the
 * length of what Cipher gives back. The texts go through Json.Read and Json.Write and are compared
 * by value, type and order.
 */
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

public class JsonTests
{
    [Fact]
    public void KindsStayApartAndMembersKeepTheirOrder()
    {
        var map = (JsonMap)
            Json.Read(
                """
                # a monster
                { "z": 5, "a": 5.0, # why not
                  "big": 5000000000, "list": [ -1, 1e3, true, null, "\u00e9\n\"" ], "한국": {} }
                """
            )!;
        Assert.Equal(["z", "a", "big", "list", "한국"], map.Keys);
        // Whole numbers are int, or long beyond its range, and a point makes a float. The types
        // count here: a boxed 5 does not equal 5f.
        Assert.Equal([5, 5f, 5000000000L], map.Values.Take(3));
        Assert.Equal([-1, 1000f, true, null, "é\n\""], (List<object?>)map["list"]!);
        Assert.Equal("""{"z":5,"a":5.0,"big":5000000000,"list":[-1,1000.0,true,null,"é\n\""],"한국":{}}""", Json.Write(map));
    }

    [Theory]
    [InlineData("{\"a\":1", "line 1")]
    [InlineData("{\"a\":1\n\"b\":2}", "line 2: ',' is missing")]
    [InlineData("[1] 2", "more text")]
    [InlineData("\"open", "not closed")]
    [InlineData("", "ends too early")]
    public void DamagedTextsNameTheirLine(string text, string reason) =>
        Assert.Contains(reason, Assert.Throws<FormatException>(() => Json.Read(text)).Message);

    /// <summary>
    /// A stack overflow cannot be caught in .NET, so the depth must be limited before the stack
    /// runs out.
    /// </summary>
    [Fact]
    public void DeepNestingIsRefused() =>
        Assert.Contains("deeply", Assert.Throws<FormatException>(() => Json.Read(new string('[', 100_000))).Message);

    /// <summary>
    /// Blocks have 16 bytes. 100 bytes fill up to 112 with 12 zeros; 96 already fit, yet gain a
    /// whole block of 16. Decrypt does not cut these off.
    /// </summary>
    [Theory]
    [InlineData(100, 112)]
    [InlineData(96, 112)]
    public void DecipheredBytesEndInZeros(int length, int enciphered)
    {
        var key = "0123456789abcdef"u8.ToArray();
        var vector = "fedcba9876543210"u8.ToArray();
        var plain = Enumerable.Range(1, length).Select(i => (byte)i).ToArray();
        var back = Cipher.Decrypt(Cipher.Encrypt(plain, key, vector), key, vector);
        Assert.Equal([.. plain, .. new byte[enciphered - length]], back);
    }
}
