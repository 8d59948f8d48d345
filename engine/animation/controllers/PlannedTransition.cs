/*
 * Combines an authored transition with its resolved target state and conditions, and tells through
 * IsOpen whether it can start now.
 */
namespace Engine;

/// <summary>A transition between animator states, with its target and conditions resolved for playback.</summary>
internal sealed class PlannedTransition(ControllerTransition authored, PlannedState target, PlannedCondition[] conditions)
{
    public readonly ControllerTransition Authored = authored;
    public readonly PlannedState Target = target;
    public readonly PlannedCondition[] Conditions = conditions;

    public bool IsOpen(double normalizedTime, ParameterValues values)
    {
        // With an exit time of 0.75, a normalized time of 0.7 is refused and 0.75 passes.
        if (Authored.hasExitTime && normalizedTime < Authored.exitTime) return false;
        foreach (ref readonly var condition in System.MemoryExtensions.AsSpan(Conditions))
            if (!condition.Holds(values)) return false;
        return true;
    }
}
