using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>The test that game code makes before it uses something that may have been destroyed meanwhile.</summary>
public static class Liveness
{
    public static bool Exists([NotNullWhen(true)] this EngineObject? engineObject) => engineObject is { IsDestroyed: false };

    /// <summary>The object, or nothing when it has been destroyed, so that ?. and ?? can be used on it.</summary>
    public static T? OrNull<T>(this T? engineObject) where T : EngineObject => engineObject is { IsDestroyed: false } ? engineObject : null;

    /// <summary>The same test for interfaces and generic code: whatever is not an engine object lives as long as it is there.</summary>
    public static bool IsAlive([NotNullWhen(true)] object? anything) =>
        anything is EngineObject engineObject ? !engineObject.IsDestroyed : anything is not null;
}
