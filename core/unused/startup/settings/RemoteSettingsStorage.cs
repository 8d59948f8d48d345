/*
 * Reports each key as missing, and answers writing, saving and deleting with a logged error and
 * false.
 */
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Placeholder for a service that overrides settings remotely. It contains no settings.</summary>
public sealed class RemoteSettingsStorage : Storage
{
    protected override bool SetStringInternal(string key, string value) => Refuse();
    protected override bool SaveInternal() => Refuse();
    protected override bool DeleteAllInternal() => Refuse();
    protected override bool TryDeleteKeyInternal(string key) => Refuse();
    protected override bool HasKeyInternal(string key) => false;

    /// <summary>
    /// Callers must go by the return value, since the out value isn't null even though no key
    /// exists.
    /// </summary>
    protected override bool TryGetStringInternal(string key, out string? value)
    {
        value = "";
        return false;
    }

    /// <summary>
    /// Logs instead of throwing, so a refused write doesn't interrupt the caller.
    /// </summary>
    private static bool Refuse()
    {
        EngineLog.Error("Trying to write to RemoteSettings storage. RemoteSettings storage is read-only");
        return false;
    }
}
