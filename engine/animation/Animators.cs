namespace Engine;

/// <summary>All animators, evaluated together.</summary>
internal static class Animators
{
    /// <summary>In each physics step, after the components' own: animators in physics mode.</summary>
    public static void StepPhysics()
    {
    }

    /// <summary>Phase 7: all other animators.</summary>
    public static void Advance()
    {
    }
}
