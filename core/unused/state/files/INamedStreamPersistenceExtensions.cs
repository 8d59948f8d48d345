/*
 * Adds blocking and asynchronous helpers to INamedStreamPersistence, so that callers can work with
 * whole values instead of streams. The blocking methods pass a conversion to Read or Write, which
 * wait for the stream and let Use run the conversion, close the stream and turn exceptions into a
 * log entry and a failure result. The asynchronous ones run their blocking counterparts through
 * SemaphoreAsyncResult. TryGetWriteStream stands apart: it finds an unused name and leaves the
 * open stream to its caller.
 */
using System;
using System.IO;
using System.Text;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.Utility;

namespace QuenbyCore.Persistence;

/// <summary>
/// Reads and writes texts, bytes and objects under names. The methods block; those whose names end with "Async" run on a worker thread.
/// </summary>
public static class INamedStreamPersistenceExtensions
{
    public const string JSON_EXTENSION = ".json";

    /// <summary>Maximum number of attempts to find an unused name.</summary>
    private const int MostNames = 100;

    public static string? ReadString(this INamedStreamPersistence persistence, string identifier, bool createMissing = false) =>
        persistence.Read(identifier, createMissing, "Could not read string", StreamToString);

    public static byte[]? ReadBytes(this INamedStreamPersistence persistence, string identifier, bool createMissing = false) =>
        persistence.Read(identifier, createMissing, "Could not read bytes", static stream => StreamToMemoryStream(stream).ToArray());

    public static MemoryStream? ReadMemoryStream(this INamedStreamPersistence persistence, string identifier, bool createMissing = false) =>
        persistence.Read(identifier, createMissing, "Could not read memory stream", StreamToMemoryStream);

    /// <summary>
    /// Copies to the current position of destination and leaves it open, positioned after the
    /// copied data. After a failure, part of the data may already have been copied.
    /// </summary>
    public static bool ReadIntoStream(this INamedStreamPersistence persistence, string identifier, Stream destination,
        bool createMissing = false) =>
        persistence.Read(identifier, createMissing, "Could not read into stream", stream =>
        {
            stream.CopyTo(destination);
            // Read returns null on failure, so a non-null object serves as the sign of success.
            return destination;
        }) is not null;

    /// <summary>
    /// Blank text counts as no object and gives null without a log entry, whereas Use logs an
    /// exception during conversion.
    /// </summary>
    public static T? ReadJsonObject<T>(this INamedStreamPersistence persistence, string identifier, bool createMissing = false)
        where T : class =>
        persistence.Read(identifier, createMissing, "Could not read json object", static stream => StreamToString(stream) is var text
            && !text.IsNullOrWhiteSpace() ? QuenbyJsonUtility.FromJson<T>(text) : null);

    /// <summary>Writes a text as UTF-8 with a byte order mark.</summary>
    public static bool WriteString(this INamedStreamPersistence persistence, string identifier, string value, bool overwrite = true) =>
        persistence.Write(identifier, overwrite, "Could not write string", stream => WriteText(stream, value, Encoding.UTF8));

    public static bool WriteBytes(this INamedStreamPersistence persistence, string identifier, byte[] bytes, bool overwrite = true) =>
        persistence.Write(identifier, overwrite, "Could not write bytes", stream => stream.Write(bytes));

    /// <summary>
    /// Copies from the current position of source to its end and leaves source open.
    /// </summary>
    public static bool WriteStream(this INamedStreamPersistence persistence, string identifier, Stream source, bool overwrite = true) =>
        persistence.Write(identifier, overwrite, "Could not write stream", source.CopyTo);

    public static bool WriteJsonObject(this INamedStreamPersistence persistence, string identifier, object? obj, bool overwrite = true) =>
        persistence.Write(identifier, overwrite, "Could not write json object", stream => WriteJsonObjectToStream(stream, obj));

    /// <summary>Writes an object under a new name and returns the name.</summary>
    public static string? WriteJsonObject(this INamedStreamPersistence persistence, object? obj, string? prefix = null)
    {
        if (persistence.TryGetWriteStream(prefix, JSON_EXTENSION) is not { } created) return null;
        // The name is returned only after the object has been written and the stream closed
        // without an exception.
        return Use(created.Stream, "Could not write json object", stream => WriteJsonObjectToStream(stream, obj)) ? created.Name : null;
    }

    public static AsyncResult<string> ReadStringAsync(this INamedStreamPersistence persistence, string identifier,
        bool createMissing = false) =>
        SemaphoreAsyncResult<string>.Run(() => persistence.ReadString(identifier, createMissing));

    public static AsyncResult<byte[]> ReadBytesAsync(this INamedStreamPersistence persistence, string identifier,
        bool createMissing = false) =>
        SemaphoreAsyncResult<byte[]>.Run(() => persistence.ReadBytes(identifier, createMissing));

    public static AsyncResult<MemoryStream> ReadMemoryStreamAsync(this INamedStreamPersistence persistence, string identifier,
        bool createMissing = false) =>
        SemaphoreAsyncResult<MemoryStream>.Run(() => persistence.ReadMemoryStream(identifier, createMissing));

    public static AsyncResult<bool> ReadIntoStreamAsync(this INamedStreamPersistence persistence, string identifier, Stream destination,
        bool createMissing = false) =>
        SemaphoreAsyncResult<bool>.Run(() => persistence.ReadIntoStream(identifier, destination, createMissing));

    public static AsyncResult<T> ReadJsonObjectAsync<T>(this INamedStreamPersistence persistence, string identifier,
        bool createMissing = false) where T : class =>
        SemaphoreAsyncResult<T>.Run(() => persistence.ReadJsonObject<T>(identifier, createMissing));

    /// <summary>
    /// A null value is logged at once and gives null instead of an AsyncResult, so callers must
    /// check before waiting.
    /// </summary>
    public static AsyncResult<bool>? WriteStringAsync(this INamedStreamPersistence persistence, string identifier, string? value,
        bool overwrite = true) =>
        RunUnlessNull(value, "string", text => persistence.WriteString(identifier, text, overwrite));

    /// <summary>
    /// The array isn't copied before the worker thread writes it, so it must stay unchanged until
    /// the result is there.
    /// </summary>
    public static AsyncResult<bool>? WriteBytesAsync(this INamedStreamPersistence persistence, string identifier, byte[]? bytes,
        bool overwrite = true) =>
        RunUnlessNull(bytes, "bytes", data => persistence.WriteBytes(identifier, data, overwrite));

    public static AsyncResult<bool>? WriteStreamAsync(this INamedStreamPersistence persistence, string identifier, Stream? source,
        bool overwrite = true) =>
        RunUnlessNull(source, "stream", stream => persistence.WriteStream(identifier, stream, overwrite));

    /// <summary>
    /// Null is allowed here, unlike in the other asynchronous writers, and is written as empty
    /// text. The object is serialized on the worker thread and mustn't change meanwhile.
    /// </summary>
    public static AsyncResult<bool> WriteJsonObjectAsync(this INamedStreamPersistence persistence, string identifier, object? obj,
        bool overwrite = true) =>
        SemaphoreAsyncResult<bool>.Run(() => persistence.WriteJsonObject(identifier, obj, overwrite));

    /// <summary>Creates a stream under an unused random name.</summary>
    public static NamedStream? TryGetWriteStream(this INamedStreamPersistence persistence, string? prefix, string? postfix)
    {
        for (var i = 0; i < MostNames; i++)
        {
            var name = GetRandomFileName(prefix, postfix);
            // Null means that existence can't be determined, so the search ends at once instead of
            // trying other names.
            if (persistence.TryGetExistsAsync(name).WaitResult() is not { } exists) return null;
            // Check and creation are separate steps, so overwriting is turned off in case the name
            // is taken in between. If no stream comes back, the loop tries another name.
            if (!exists && persistence.TryGetWriteStreamAsync(name, overwrite: false).WaitResult() is { } stream)
                return new NamedStream(name, stream);
        }

        return null;
    }

    public static string GetRandomFileName() => Path.GetRandomFileName();
    /// <summary>
    /// Null parts count as empty. The random part has a dot of its own, so "save_" and ".json" give
    /// a name such as "save_abcdefgh.xyz.json".
    /// </summary>
    public static string GetRandomFileName(string? prefix, string? postfix) => prefix + GetRandomFileName() + postfix;

    /// <summary>
    /// Reads from the current position and leaves the stream open. A byte order mark, such as the
    /// one from WriteString, is recognized and isn't part of the text.
    /// </summary>
    public static string StreamToString(Stream stream)
    {
        using var reader = new StreamReader(stream, Encoding.UTF8, leaveOpen: true);
        return reader.ReadToEnd();
    }

    public static MemoryStream StreamToMemoryStream(Stream stream)
    {
        var memory = new MemoryStream();
        stream.CopyTo(memory);
        // Copying leaves the position at the end, where a reader would find nothing.
        memory.Position = 0;
        return memory;
    }

    /// <summary>
    /// Null becomes empty text and thus no bytes at all, because this encoding has no byte order
    /// mark; ReadJsonObject turns such content back into null.
    /// </summary>
    public static void WriteJsonObjectToStream(Stream stream, object? obj) =>
        WriteText(stream, obj is null ? "" : QuenbyJsonUtility.ToJson(obj), new UTF8Encoding(false));

    private static void WriteText(Stream stream, string text, Encoding encoding)
    {
        // Disposing the writer flushes its buffer into the stream, which stays open because
        // closing it is left to the caller, such as Use.
        using var writer = new StreamWriter(stream, encoding, leaveOpen: true);
        writer.Write(text);
    }

    private static T? Read<T>(this INamedStreamPersistence persistence, string identifier, bool createMissing, string message,
        Func<Stream, T?> read) where T : class
    {
        T? result = null;
        // Null can mean no stream, an exception, or a conversion that itself gave null.
        return persistence.TryGetReadStreamAsync(identifier, createMissing).WaitResult() is { } stream
            && Use(stream, message, open => result = read(open)) ? result : null;
    }

    private static bool Write(this INamedStreamPersistence persistence, string identifier, bool overwrite, string message,
        Action<Stream> write) =>
        persistence.TryGetWriteStreamAsync(identifier, overwrite).WaitResult() is { } stream && Use(stream, message, write);

    private static bool Use(Stream stream, string message, Action<Stream> use)
    {
        try
        {
            // The stream is closed inside the try block because some streams, such as
            // WholeFileStream, store their data only then; an error while closing must count as a
            // failure too.
            using (stream) use(stream);
            return true;
        }
        catch (Exception error)
        {
            EngineLog.Error($"{message}: {error}");
            return false;
        }
    }

    private static SemaphoreAsyncResult<bool>? RunUnlessNull<T>(T? value, string kind, Func<T, bool> write) where T : class
    {
        if (value is not null) return SemaphoreAsyncResult<bool>.Run(() => write(value));
        EngineLog.Error($"Could not write null {kind}");
        return null;
    }
}
