/*
 * Fills in the Storage contract with overrides that throw NotImplementedException, so reading,
 * writing, saving or deleting a setting through them ends in an exception and not in a false
 * return value.
 */
using System;
using QuenbyCore.Persistence;

namespace QuenbyCore.Platforms.GoogleStadia;

/// <summary>Placeholder for settings of this streaming service.</summary>
public sealed class GoogleStadiaStorage : Storage
{
    protected override bool SetStringInternal(string key, string value) => throw new NotImplementedException();
    protected override bool SaveInternal() => throw new NotImplementedException();
    protected override bool DeleteAllInternal() => throw new NotImplementedException();
    protected override bool TryDeleteKeyInternal(string key) => throw new NotImplementedException();
    protected override bool HasKeyInternal(string key) => throw new NotImplementedException();
    protected override bool TryGetStringInternal(string key, out string? value) => throw new NotImplementedException();
}
