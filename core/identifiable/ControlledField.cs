using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>The rule by which wrappers take what they control.</summary>
internal static class ControlledField
{
    /// <summary>Puts the object, or nothing, into the field; false when it is of another kind.</summary>
    public static bool TrySet<T>(ref T? field, object? controlledObject) where T : EngineObject
    {
        if (Liveness.IsAlive(controlledObject) && controlledObject is not T) return false;
        field = (controlledObject as T).OrNull();
        return true;
    }
}
