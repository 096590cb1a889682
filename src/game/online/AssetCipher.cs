using System.Security.Cryptography;

namespace online;

/// <summary>
/// Encrypts downloads, so that players don't come across pictures of later cutscenes in a folder. This is no real protection:
/// each file contains its own key, scattered over the header.
/// </summary>
public static class AssetCipher
{
    // The seed for the positions, then an initialization vector of 16 bytes and a key of 32 bytes, mixed.
    private const int HeaderLength = 1 + SecretLength;
    private const int SecretLength = VectorLength + KeyLength;

    /// <summary>Length of an initialization vector in bytes.</summary>
    internal const int VectorLength = 16;

    /// <summary>Length of a key in bytes.</summary>
    internal const int KeyLength = 32;

    // Coprime to the number of secret bytes, so that the positions of the vector's bytes never collide.
    private static readonly int[] s_strides = [5, 7, 11, 13, 17, 19, 23];

    /// <summary>
    /// Returns the decrypted file, or null if it is too short. A file that can't be decrypted is returned unchanged.
    /// </summary>
    public static byte[]? Decipher(byte[] file)
    {
        if (file.Length < HeaderLength) return null;

        (int[] vectorPositions, int[] keyPositions) = PickPositions(file[0]);
        byte[] vector = Array.ConvertAll(vectorPositions, position => file[position]);
        byte[] key = Array.ConvertAll(keyPositions, position => file[position]);
        try
        {
            using Aes aes = Aes.Create();
            aes.Key = key;
            return aes.DecryptCbc(file.AsSpan(HeaderLength), vector);
        }
        catch (CryptographicException error)
        {
            Stage.Current.Log.Warning($"Cannot decrypt a download: {error.Message}");
            return file;
        }
    }

    /// <summary>Encrypts a file.</summary>
    /// <param name="plain">Content of the file.</param>
    /// <param name="seed">Any number. It determines where the key and the vector are in the header.</param>
    /// <param name="key">32 random bytes.</param>
    /// <param name="vector">16 random bytes.</param>
    public static byte[] Encipher(ReadOnlySpan<byte> plain, byte seed, ReadOnlySpan<byte> key, ReadOnlySpan<byte> vector)
    {
        using Aes aes = Aes.Create();
        aes.Key = key.ToArray();
        byte[] header = new byte[HeaderLength];
        header[0] = seed;
        (int[] vectorPositions, int[] keyPositions) = PickPositions(seed);
        for (int i = 0; i < vectorPositions.Length; i++) header[vectorPositions[i]] = vector[i];
        for (int i = 0; i < keyPositions.Length; i++) header[keyPositions[i]] = key[i];
        return [.. header, .. aes.EncryptCbc(plain, vector)];
    }

    /// <summary>Positions of the bytes of the vector and of the key in the header, both in ascending order.</summary>
    private static (int[] Vector, int[] Key) PickPositions(byte seed)
    {
        int stride = s_strides[seed % s_strides.Length];
        int[] vector = [.. Enumerable.Range(0, VectorLength).Select(i => 1 + (seed + i * stride) % SecretLength).Order()];
        return (vector, [.. Enumerable.Range(1, SecretLength).Except(vector)]);
    }
}
