using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>Assigns the object that a wrapper component controls, after checking the object's type.</summary>
internal static class ControlledField
{
    /// <summary>Assigns the object or null to the field. Returns false if the object has another type.</summary>
    public static bool TrySet<T>(ref T? field, object? controlledObject) where T : EngineObject
    {
        if (Liveness.IsAlive(controlledObject) && controlledObject is not T) return false;
        field = (controlledObject as T).OrNull();
        return true;
    }
}
