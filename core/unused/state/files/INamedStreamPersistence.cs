using System;
using System.IO;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>Stores streams under names. Failures are logged, and the result is null.</summary>
public interface INamedStreamPersistence
{
    AsyncResult<Stream> TryGetWriteStreamAsync(string identifier, bool overwrite);
    AsyncResult<Stream> TryGetReadStreamAsync(string identifier, bool createMissing);

    /// <summary>Returns whether the stream exists, or null if that can't be determined.</summary>
    AsyncResult<bool?> TryGetExistsAsync(string identifier);

    AsyncResult<bool> TryDeleteAsync(string identifier);
    AsyncResult<string[]> TryGetIdentifiersAsync(string? prefix, string? postfix, StringComparison comparison);
}
