using System;
using System.IO;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>A video file's data: in memory if downloaded, otherwise read directly from disk.</summary>
internal sealed class FilmData : IDisposable
{
    private readonly byte[]? bytes;
    private readonly SafeFileHandle? file;
    private string? path;
    private bool isTemporary;

    public FilmData(byte[] bytes)
    {
        this.bytes = bytes;
        Length = bytes.Length;
    }

    public FilmData(string path)
    {
        this.path = path;
        file = File.OpenHandle(path);
        Length = RandomAccess.GetLength(file);
    }

    public long Length { get; }

    /// <summary>Fills the buffer completely. Throws if the file is too short.</summary>
    public void Read(long from, Span<byte> buffer)
    {
        if (from < 0 || from + buffer.Length > Length) throw new InvalidDataException("it is incomplete");
        if (bytes is not null) bytes.AsSpan((int)from, buffer.Length).CopyTo(buffer);
        else
            while (buffer.Length > 0)
            {
                var read = RandomAccess.Read(file!, buffer, from);
                if (read == 0) throw new InvalidDataException("it is incomplete");
                buffer = buffer[read..];
                from += read;
            }
    }

    /// <summary>Returns the path of the video for programs that can only read files. Creates a temporary file if necessary.</summary>
    public string GetPath()
    {
        if (path is not null) return path;
        path = Path.GetTempFileName();
        isTemporary = true;
        File.WriteAllBytes(path, bytes!);
        return path;
    }

    public void Dispose()
    {
        file?.Dispose();
        if (!isTemporary) return;
        isTemporary = false;
        File.Delete(path!);
    }
}
