/*
 * Checks the layers that turn a message into an HTTP body and back: the XXTEA cipher, the QuickLz
 * packing, WebBody, which joins them with a head, and the BufferStream beneath the socket code.
 * Most tests make a round trip and compare the result with the input; others fix exact bytes or
 * lengths, so that a change made alike on both sides is still noticed. Damaged input must end in
 * InvalidDataException, or in null from DecryptAndDeserialize.
 */
using System.Text;

namespace Kestrin.Data.Tests;

public class CodecTests
{
    [Fact]
    public void CipherMatchesThePublishedResult() =>
        Assert.Empty(new XXTEA(0, 0, 0, 0).Decrypt(Convert.FromHexString("AB043705808C5D57")));

    [Fact]
    public void CipherReturnsBytesOfEveryLength()
    {
        var key = XXTEA.Random();
        for (var length = 0; length < 70; length++)
        {
            var plain = new byte[length];
            // The length is the seed, so a failing length gives the same bytes in each run.
            new Random(length).NextBytes(plain);
            var block = key.Encrypt(plain);
            // Four bytes are added to the plain ones, the sum is rounded up to a multiple of four,
            // and a block has at least eight bytes. Length 5 gives 9, rounded to 12; length 0
            // gives 4, raised to 8.
            Assert.Equal(Math.Max(8, (length + 4 + 3) / 4 * 4), block.Length);
            Assert.Equal(plain, key.Decrypt(block));
        }
    }

    [Fact]
    public void AnotherKeyIsNoticed() =>
        Assert.Throws<InvalidDataException>(() => new XXTEA(1, 2, 3, 4).Decrypt(new XXTEA(5, 6, 7, 8).Encrypt(new byte[100])));

    /// <summary>One packed text a level: "abcdef" twice, the second time as a match, then eleven plain bytes; and a stored one.</summary>
    [Theory]
    [InlineData("451A17 40000080 616263646566 7445 6768696A6B6C6D6E6F7071", "abcdefabcdefghijklmnopq")]
    [InlineData("4D1A17 40000080 616263646566 8E01 6768696A6B6C6D6E6F7071", "abcdefabcdefghijklmnopq")]
    [InlineData("4C0603 616263", "abc")]
    public void PackedTextsOfBothLevelsAreRead(string packed, string text) =>
        Assert.Equal(text, Encoding.ASCII.GetString(QuickLz.Decompress(Convert.FromHexString(packed.Replace(" ", "")))));

    [Fact]
    public void PackedBytesReturn()
    {
        var random = new Random(3);
        // Goes from nothing through very short inputs, and through neighbours such as 10, 11, 12
        // and 31, 32, to sizes beyond 65,536.
        foreach (var length in new[] { 0, 1, 10, 11, 12, 31, 32, 1000, 70_000, 300_000 })
        {
            // The number of different byte values: 1 gives zeros only, 256 gives noise that can
            // hardly shrink.
            foreach (var variety in new[] { 1, 3, 256 })
            {
                var plain = new byte[length];
                for (var i = 0; i < length; i++)
                    plain[i] = (byte)random.Next(variety);
                var packed = QuickLz.Compress(plain);
                Assert.Equal(plain, QuickLz.Decompress(packed));
                // Only the uniform input has to shrink, and only from 100 bytes on: 1000 zeros
                // must pack into fewer than 100 bytes.
                Assert.True(variety > 1 || length < 100 || packed.Length < length / 10);
            }
        }
    }

    /// <summary>
    /// In the first case 00000040, low byte first, is 0x40000000 or 1,073,741,824 bytes, while the
    /// whole input has nine. Such a claim has to end in the same exception as other damage.
    /// </summary>
    [Theory]
    [InlineData("4F 09000000 00000040")] // claims a gigabyte
    [InlineData("451A17 00000000 6162")] // a control word without an end
    [InlineData("4D1417 01000080 FFFFFFFF 616263646566676869")] // a match before the first byte
    [InlineData("4D")]
    public void DamagedPackedBytesAreRefused(string packed) =>
        Assert.Throws<InvalidDataException>(() => QuickLz.Decompress(Convert.FromHexString(packed.Replace(" ", ""))));

    [Fact]
    public void BodiesReturnUnderEveryKey()
    {
        var handshake = XXTEA.Random();
        var session = XXTEA.Random();
        var request = new ProtocolReq
        {
            UserNo = 5,
            PacketNo = 2,
            Protocol = new EmptyReq(),
        };
        var account = new LoadUserInfoRes();
        for (var i = 0; i < 300; i++)
            account._userInfo._listUnitInfo.Add(new _UNIT_INFO { _nUnitNo = i });
        foreach (
            var (mode, key) in new[]
            {
                (CipherMode.Plain, null),
                (CipherMode.HandshakeKey, handshake),
                (CipherMode.SessionKey, session),
            }
        )
        {
            var head = new RequestHead(mode, 5, 1, 2, 3);
            var body = WebBody.WriteRequest(head, request, key);
            // The head takes 16 bytes. The plain request takes 14: user number 8, packet number 4,
            // id 2. Enciphered, 14 + 4 is rounded up to 20.
            Assert.Equal(mode == CipherMode.Plain ? 16 + 14 : 16 + 20, body.Length);
            Assert.Equal(head, WebBody.ReadHead(body));
            Assert.IsType<EmptyReq>(WebBody.ReadRequest(body, key).Protocol);

            var answer = WebBody.WriteAnswer(new ProtocolRes { Protocol = account }, mode, key);
            Assert.InRange(answer.Length, 1, 300 * 40);
            // ReadAnswer is given both keys and must pick by the mode that the answer itself
            // states; the reader of requests gets the one key from its caller.
            var read = Assert.IsType<LoadUserInfoRes>(WebBody.ReadAnswer(answer, handshake, session).Protocol);
            Assert.Equal(299, read._userInfo._listUnitInfo[299]._nUnitNo);
        }
    }

    [Fact]
    public void AnEncipheredAnswerIsFoundAmongOtherBytesAndDamageGivesNone()
    {
        var key = new XXTEA(1, 2, 3, 4);
        byte[] bytes = [9, .. WebBody.WriteAnswer(new ProtocolRes { Protocol = new EmptyRes() }, CipherMode.SessionKey, key), 9];
        // One foreign byte and the two bytes of the answer's head come before the cipher text, so
        // it starts at 3. Its length is the total less those three and the foreign byte at the
        // end.
        Assert.IsType<EmptyRes>(BinaryWebClient.DecryptAndDeserialize(key, bytes, 3, bytes.Length - 4)?.Protocol);
        // Starting one byte early, or claiming more bytes than there are, must give null and not
        // an exception.
        Assert.Null(BinaryWebClient.DecryptAndDeserialize(key, bytes, 2, bytes.Length - 4));
        Assert.Null(BinaryWebClient.DecryptAndDeserialize(key, bytes, 3, bytes.Length));
    }

    [Fact]
    public void ABufferGivesBackWhatWasWrittenAndMakesRoom()
    {
        var buffer = new BufferStream(4);
        buffer.Write([1, 2, 3, 4]);
        // All four bytes are taken, so one more is refused.
        Assert.False(buffer.OnWrite(1));
        buffer.Save();
        var read = new byte[3];
        Assert.Equal(3, buffer.Read(read));
        // Reading alone frees no room: the three bytes read still take up their place.
        Assert.Equal((1, 0), (buffer.Readable, buffer.Writable));
        // Goes back to the saved position, so four bytes are readable again. Two are then skipped,
        // and Optimize turns their place into writable room.
        buffer.Restore();
        buffer.OnRead(2);
        buffer.Optimize();
        Assert.Equal((2, 2), (buffer.Readable, buffer.Writable));
        Assert.Equal(new byte[] { 3, 4 }, buffer.ReadableArraySegment.ToArray());
        Assert.False(buffer.OnRead(3));
    }
}
