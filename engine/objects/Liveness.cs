using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Checks whether an object still exists, for all objects that may have been destroyed.</summary>
public static class Liveness
{
    public static bool Exists([NotNullWhen(true)] this EngineObject? engineObject) => engineObject is { IsDestroyed: false };

    /// <summary>Returns the object, or null if it was destroyed, so that ?. and ?? can be used.</summary>
    public static T? OrNull<T>(this T? engineObject) where T : EngineObject => engineObject is { IsDestroyed: false } ? engineObject : null;

    /// <summary>
    /// Checks whether an object of any type still exists. For objects that aren't engine objects, this is only a null check.
    /// </summary>
    public static bool IsAlive([NotNullWhen(true)] object? anything) =>
        anything is EngineObject engineObject ? !engineObject.IsDestroyed : anything is not null;
}
