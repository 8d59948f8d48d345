using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Identifiable;

internal static class TurnedObjectExtensions
{
    /// <summary>
    /// Returns whether the object saves and restores its world rotation itself. Rotators must not overwrite a restored rotation, because a
    /// parent may also have rotated the object. False for interpolated bodies, whose saved rotation is the one from which they were moving.
    /// </summary>
    public static bool HasSavedRotation([NotNullWhen(true)] this Transform? target) =>
        target.Exists() && target.Parent.Exists() && target.Get<ControlledTransform>() is { allowRigidbodyInterpolation: false } own
            && !own.IgnoreIdentifier();
}
