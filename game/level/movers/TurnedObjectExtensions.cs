using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Identifiable;

internal static class TurnedObjectExtensions
{
    /// <summary>
    /// Returns whether the object restores its own world rotation from a save. Rotators must not overwrite this rotation, because it may
    /// include the rotation of a parent. False for interpolated bodies, which save the rotation at the start of their current movement.
    /// </summary>
    public static bool HasSavedRotation([NotNullWhen(true)] this Transform? target) =>
        target.Exists() && target.Parent.Exists() && target.Get<ControlledTransform>() is { allowRigidbodyInterpolation: false } own
            && !own.IgnoreIdentifier();
}
