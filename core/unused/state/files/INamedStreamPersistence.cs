using System;
using System.IO;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>Keeps streams under names. What fails is logged and answers nothing.</summary>
public interface INamedStreamPersistence
{
    AsyncResult<Stream> TryGetWriteStreamAsync(string identifier, bool overwrite);
    AsyncResult<Stream> TryGetReadStreamAsync(string identifier, bool createMissing);

    /// <summary>Nothing when it cannot be found out.</summary>
    AsyncResult<bool?> TryGetExistsAsync(string identifier);

    AsyncResult<bool> TryDeleteAsync(string identifier);
    AsyncResult<string[]> TryGetIdentifiersAsync(string? prefix, string? postfix, StringComparison comparison);
}
