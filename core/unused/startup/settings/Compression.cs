using System.Text;
using QuenbyCore.Async;

namespace QuenbyCore.Compression;

/// <summary>Converts text to UTF-8 bytes and back, without compressing it.</summary>
public static class Compression
{
    public static byte[] Compress(string text) => Encoding.UTF8.GetBytes(text);
    public static string Decompress(byte[] bytes) => Encoding.UTF8.GetString(bytes);
    public static AsyncResult<byte[]> CompressAsync(string text) => SemaphoreAsyncResult<byte[]>.Run(() => Compress(text));
}
