/*
 * Forwards each call unchanged to the engine method of the same purpose and keeps no state.
 * Callers must therefore decide every time whether child systems are included.
 */
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Calls particle system methods with all optional parameters given explicitly.</summary>
public static class ParticleSystemHelper
{
    public static void PlayNonAlloc(this ParticleSystem system, bool withChildren) => system.Play(withChildren);
    public static void PauseNonAlloc(this ParticleSystem system, bool withChildren) => system.Pause(withChildren);
    /// <summary>
    /// The stop behaviour decides what happens to existing particles: StopAndClear removes them at
    /// once, as SetState needs before it restores a save.
    /// </summary>
    public static void StopNonAlloc(this ParticleSystem system, bool withChildren, ParticleStop stopBehaviour) =>
        system.Stop(withChildren, stopBehaviour);
    public static void ClearNonAlloc(this ParticleSystem system, bool withChildren) => system.Clear(withChildren);

    public static void SimulateNonAlloc(this ParticleSystem system, float t, bool withChildren, bool restart, bool fixedTimeStep) =>
        system.Simulate(t, withChildren, restart, fixedTimeStep);

    public static bool IsAliveNonAlloc(this ParticleSystem system, bool withChildren) => system.IsAlive(withChildren);
}
