using System;
using System.Buffers;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Numerics;
using System.Text;
using System.Threading;

namespace Engine;

/// <summary>
/// The preferences file, which is always replaced as a whole, and shared by all running instances of the game. If it is damaged or missing,
/// its backup is read.
/// </summary>
/// <param name="path">Path of the file. Related files add a suffix.</param>
/// <param name="create">Opens a new file for writing. Tests can simulate a disk failure here.</param>
/// <param name="open">Opens the file for reading. Tests can simulate a lock by another program here.</param>
/// <param name="move">Renames a file. Tests can simulate a lock by another program here.</param>
internal sealed class PreferencesFile(string path, Func<string, Stream>? create = null, Func<string, Stream>? open = null,
    Action<string, string>? move = null)
{
    private const int NumberKind = 0;
    private const int TextKind = 1;
    private const int ChecksumSize = sizeof(uint);

    /// <summary>Maximum time in seconds to wait while another instance is writing.</summary>
    private const double LongestWait = 5.0;

    /// <summary>Minimum time between two backups. Saves have several megabytes and can follow each other within seconds.</summary>
    private static readonly TimeSpan BackupInterval = TimeSpan.FromMinutes(5.0);

    private static readonly byte[] Beginning = "preferences 1\n"u8.ToArray();

    private readonly string backup = path + ".backup";

    /// <summary>The length and checksum of the file when this instance last read or wrote it.</summary>
    private (long Length, uint Checksum) known;

    /// <summary>Whether reading has failed, so that the file must exist. Only matters until it has been read.</summary>
    private bool isAwaited;

    /// <summary>Whether a damaged file was found and renamed, in this run or an earlier one.</summary>
    public bool HasSetAside => File.Exists(AsidePath(1));

    /// <summary>
    /// Prevents other instances from writing until the result is disposed. Throws an <see cref="IOException"/> on failure.
    /// </summary>
    public IDisposable Reserve()
    {
        for (var start = Stopwatch.GetTimestamp(); ;)
        {
            try
            {
                // Missing if it couldn't be created when the game started.
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                return new FileStream(path + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (UnauthorizedAccessException error)
            {
                throw new IOException(error.Message, error);
            }
            catch (IOException) when (Directory.Exists(Path.GetDirectoryName(path))
                && Stopwatch.GetElapsedTime(start).TotalSeconds < LongestWait)
            {
                Thread.Sleep(1);
            }
        }
    }

    /// <summary>
    /// Returns the values if another instance has changed the file, otherwise null. A damaged file is renamed; one that the disk can't read
    /// only if its values are also in memory or in the backup. The backup is only read if this instance doesn't know any values yet,
    /// because they would be newer. Throws an <see cref="IOException"/> if the file may become readable later, for example because another
    /// program has locked it; it must then not be overwritten.
    /// </summary>
    /// <param name="replacesUnreadable">
    /// Whether files that the disk can't read are renamed in any case. Otherwise, a new game could never be saved.
    /// </param>
    public Dictionary<string, PreferenceValue>? ReadNews(bool replacesUnreadable = false)
    {
        // Replaced by the backup if opening it reports that it is missing. File.Exists can't tell, because it also returns false if the
        // disk has a problem.
        var source = path;
        var isReplaceable = false;
        for (long? start = null; ;)
        {
            try
            {
                return TakeNews(source);
            }
            catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
            {
                if (known.Length > 0 || (source == backup && (replacesUnreadable || !isAwaited))) return null;
                // The disk may have been unplugged since it couldn't be read, and can come back with the file.
                if (source == backup) throw;
                source = backup;
            }
            catch (InvalidDataException error)
            {
                SetAside(source, error.Message);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                isAwaited = true;
                // Counted from the first failure, because a disk can take longer than this to report a single error.
                start ??= Stopwatch.GetTimestamp();
                if (Stopwatch.GetElapsedTime(start.Value).TotalSeconds < WholeFile.Patience)
                {
                    Thread.Sleep(2);
                }
                else if (isReplaceable && IsDiskError(error))
                {
                    SetAside(source, error.Message);
                    isReplaceable = false;
                }
                else
                {
                    // The file is tried once more, because the disk may have recovered while it was reading the backup.
                    isReplaceable = IsDiskError(error) && (known.Length > 0 || replacesUnreadable || (source == path && IsBackupIntact()));
                    if (!isReplaceable) throw new IOException(error.Message, error);
                }
            }
        }
    }

    public Dictionary<string, PreferenceValue> Read()
    {
        known = default;
        return ReadNews() ?? [];
    }

    public void Write(Dictionary<string, PreferenceValue> values)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(SizeOf(values));
        try
        {
            var size = Pack(values, buffer);
            WholeFile.Write(path, buffer.AsSpan(0, size), create, move);
            known = (size, BinaryPrimitives.ReadUInt32LittleEndian(buffer.AsSpan(size - ChecksumSize)));
            BackUp(buffer.AsSpan(0, size));
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    /// <summary>
    /// Writes the values a second time, unless the last backup is recent. They come from memory, so a damaged file never gets into the
    /// backup. The file itself is already complete, so a failure doesn't matter yet.
    /// </summary>
    private void BackUp(ReadOnlySpan<byte> data)
    {
        try
        {
            // The backup can also seem to be from the future, after the clock was wrong.
            if ((DateTime.UtcNow - File.GetLastWriteTimeUtc(backup)).Duration() >= BackupInterval)
                WholeFile.Write(backup, data, create, move);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The preferences can't be backed up: {error.Message}");
        }
    }

    private Dictionary<string, PreferenceValue>? TakeNews(string source)
    {
        // Allows other instances to replace the file meanwhile.
        using var file = open?.Invoke(source)
            ?? new FileStream(source, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        if (known.Length > 0 && file.Length == known.Length)
        {
            Span<byte> checksum = stackalloc byte[ChecksumSize];
            file.Seek(-ChecksumSize, SeekOrigin.End);
            file.ReadExactly(checksum);
            if (BinaryPrimitives.ReadUInt32LittleEndian(checksum) == known.Checksum) return null;
            file.Position = 0;
        }

        var data = new byte[file.Length];
        file.ReadExactly(data);
        return Unpack(data);
    }

    /// <summary>
    /// Whether the backup can replace a file that the disk can't read. If the disk can't read the backup either, the whole disk probably
    /// has a problem that passes, such as a loose cable.
    /// </summary>
    private bool IsBackupIntact()
    {
        try
        {
            return TakeNews(backup) is not null;
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
        finally
        {
            // The values haven't been returned to the caller yet.
            known = default;
        }
    }

    /// <summary>
    /// Whether the disk can't read a part of the file. Unlike a lock by another program, this may never pass. The codes are EIO on Linux
    /// and macOS, and ERROR_CRC and ERROR_IO_DEVICE on Windows.
    /// </summary>
    private static bool IsDiskError(Exception error) => error.HResult is 5 or unchecked((int)0x80070017) or unchecked((int)0x8007045D);

    private string AsidePath(int number) => string.Create(CultureInfo.InvariantCulture, $"{path}.unreadable-{number}");

    private void SetAside(string source, string reason)
    {
        for (var number = 1; ; number++)
        {
            var aside = AsidePath(number);
            if (File.Exists(aside)) continue;
            try
            {
                WholeFile.Move(source, aside, move);
            }
            catch (UnauthorizedAccessException error)
            {
                throw new IOException(error.Message, error);
            }

            isAwaited = false;
            EngineLog.Error($"The file {source} can't be read: {reason.TrimEnd('.')}. It was moved to {aside}.");
            return;
        }
    }

    private static int SizeOf(Dictionary<string, PreferenceValue> values)
    {
        var size = Beginning.Length + sizeof(int) + ChecksumSize;
        foreach (var (key, value) in values)
            size = checked(size + 1 + sizeof(int) + Encoding.UTF8.GetByteCount(key) + sizeof(int) +
                (value.Text is null ? 0 : Encoding.UTF8.GetByteCount(value.Text)));
        return size;
    }

    private static int Pack(Dictionary<string, PreferenceValue> values, byte[] buffer)
    {
        Beginning.CopyTo(buffer, 0);
        var at = Beginning.Length;
        PutInt(values.Count);
        foreach (var (key, value) in values)
        {
            buffer[at++] = (byte)(value.Text is null ? NumberKind : TextKind);
            PutText(key);
            if (value.Text is null) PutInt(value.Number);
            else PutText(value.Text);
        }

        PutInt((int)Checksum(buffer.AsSpan(0, at)));
        return at;

        void PutInt(int number)
        {
            BinaryPrimitives.WriteInt32LittleEndian(buffer.AsSpan(at), number);
            at += sizeof(int);
        }

        void PutText(string text)
        {
            var length = Encoding.UTF8.GetBytes(text, buffer.AsSpan(at + sizeof(int)));
            PutInt(length);
            at += length;
        }
    }

    private Dictionary<string, PreferenceValue> Unpack(byte[] data)
    {
        var end = data.Length - ChecksumSize;
        if (end < Beginning.Length + sizeof(int) || !data.AsSpan(0, Beginning.Length).SequenceEqual(Beginning))
            throw new InvalidDataException("it isn't a preferences file");
        var checksum = BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(end));
        if (checksum != Checksum(data.AsSpan(0, end))) throw new InvalidDataException("it is damaged");
        known = (data.Length, checksum);

        // The values are read without further checks, because the checksum is correct.
        var at = Beginning.Length;
        var count = TakeInt();
        var values = new Dictionary<string, PreferenceValue>(count);
        for (var i = 0; i < count; i++)
        {
            var kind = data[at++];
            var key = TakeText();
            values.Add(key, kind == TextKind ? new PreferenceValue(TakeText(), 0) : new PreferenceValue(null, TakeInt()));
        }

        return values;

        int TakeInt()
        {
            var number = BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(at));
            at += sizeof(int);
            return number;
        }

        string TakeText()
        {
            var length = TakeInt();
            at += length;
            return Encoding.UTF8.GetString(data, at - length, length);
        }
    }

    private static uint Checksum(ReadOnlySpan<byte> data)
    {
        // CRC-32C is calculated by the processor. This matters because saves have several megabytes and are checked within a frame.
        var checksum = uint.MaxValue;
        for (; data.Length >= sizeof(ulong); data = data[sizeof(ulong)..])
            checksum = BitOperations.Crc32C(checksum, BinaryPrimitives.ReadUInt64LittleEndian(data));
        foreach (var value in data) checksum = BitOperations.Crc32C(checksum, value);
        // Inverted, because additional zeros at the end of the data would otherwise not be detected.
        return ~checksum;
    }
}
