/*
 * Sends data through AssetCipher.Encipher and back through Decipher, and pins what Decipher
 * returns for bytes that Encipher has not made: null for 0 and 48 bytes, the very same array for
 * 49 and 60.
 */
namespace online.tests;

public sealed class AssetCipherTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(16)]
    [InlineData(1000)]
    public void Deciphering_restores_the_data_for_every_seed(int length)
    {
        byte[] plain = Bytes(0, length), key = Bytes(100, 32), vector = Bytes(1, 16);

        // A seed is one byte, so these 256 rounds try them all.
        for (int seed = 0; seed < 256; seed++)
        {
            Assert.Equal(plain, AssetCipher.Decipher(AssetCipher.Encipher(plain, (byte)seed, key, vector)));
        }
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(48, false)]
    [InlineData(49, true)]  // a header without data
    [InlineData(60, true)]
    public void Data_that_was_not_enciphered_is_returned_unchanged(int length, bool isLongEnough)
    {
        using var testStage = new TestStage(); // receives the warning
        byte[] file = new byte[length];

        Assert.Same(isLongEnough ? file : null, AssetCipher.Decipher(file));
    }

    private static byte[] Bytes(int first, int count) => [.. Enumerable.Range(first, count).Select(static i => (byte)i)];
}
