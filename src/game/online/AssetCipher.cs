using System.Security.Cryptography;

namespace online;

/// <summary>
/// Keeps downloads from being looked at before their time: nobody should come across her own wedding in a folder. Each file
/// brings its key along, scattered over its first bytes, so it is a curtain and no lock.
/// </summary>
public static class AssetCipher
{
    // The seed, then a vector of 16 bytes and a key of 32, mixed.
    private const int HeaderLength = 1 + Slots;
    private const int Slots = 48;
    private const int VectorLength = 16;

    // None shares a factor with the number of slots: so the vector's never meet.
    private static readonly int[] s_strides = [5, 7, 11, 13, 17, 19, 23];

    /// <summary>The plain file, or null when it is too short to be one. What cannot be deciphered comes back as it is.</summary>
    public static byte[]? Decipher(byte[] file)
    {
        if (file.Length < HeaderLength) return null;

        var slots = new HashSet<int>(PickPositions(file[0]));
        byte[] vector = [.. Enumerable.Range(1, Slots).Where(slots.Contains).Select(slot => file[slot])];
        byte[] key = [.. Enumerable.Range(1, Slots).Where(slot => !slots.Contains(slot)).Select(slot => file[slot])];
        try
        {
            using Aes aes = Aes.Create();
            aes.Key = key;
            return aes.DecryptCbc(file.AsSpan(HeaderLength), vector);
        }
        catch (CryptographicException error)
        {
            Stage.Current.Log.Warning($"A download cannot be deciphered: {error.Message}");
            return file;
        }
    }

    /// <summary>The other way round.</summary>
    public static byte[] Encipher(ReadOnlySpan<byte> plain, byte seed, ReadOnlySpan<byte> key, ReadOnlySpan<byte> vector)
    {
        using Aes aes = Aes.Create();
        aes.Key = key.ToArray();
        byte[] header = new byte[HeaderLength];
        header[0] = seed;
        var slots = new HashSet<int>(PickPositions(seed));
        int vectorUsed = 0, keyUsed = 0;
        for (int slot = 1; slot <= Slots; slot++) header[slot] = slots.Contains(slot) ? vector[vectorUsed++] : key[keyUsed++];
        return [.. header, .. aes.EncryptCbc(plain, vector)];
    }

    /// <summary>Which bytes of the header belong to the vector.</summary>
    private static IEnumerable<int> PickPositions(byte seed)
    {
        int stride = s_strides[seed % s_strides.Length];
        return Enumerable.Range(0, VectorLength).Select(i => 1 + (seed + i * stride) % Slots);
    }
}
