using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Identifiable;

internal static class TurnedObjectExtensions
{
    /// <summary>
    /// True when a load leaves an object that turns in the world as its own saved state has it: its parent may have carried
    /// it on since its rotator came to rest. A travelling body is saved where it comes from, and has to be sent on.
    /// </summary>
    public static bool HasSavedRotation([NotNullWhen(true)] this Transform? target) =>
        target.Exists() && target.Parent.Exists() && target.Get<ControlledTransform>() is { allowRigidbodyInterpolation: false } own
            && !own.IgnoreIdentifier();
}
