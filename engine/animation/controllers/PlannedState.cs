using System;

namespace Engine;

/// <summary>A state of an animator controller, with its parameters and transitions resolved for playback.</summary>
internal sealed class PlannedState(ControllerState authored, string path, PlannedMachine[] machines, BehaviourRange behaviours)
{
    public readonly string Name = authored.name;
    public readonly string Path = path;
    public readonly int NameHash = Engine.NameHash.Of(authored.name);
    public readonly int PathHash = Engine.NameHash.Of(path);
    public readonly float Speed = authored.speed;

    /// <summary>The machines that contain the state, outermost first.</summary>
    public readonly PlannedMachine[] Machines = machines;

    public readonly BehaviourRange Behaviours = behaviours;
    public PlannedMotion Motion = null!;
    public int SpeedParameter = -1;
    public PlannedTransition[] Transitions = [];

    /// <summary>The divisor for the duration of outgoing transitions, which run faster in a faster state.</summary>
    public float TransitionSpeed => Speed == 0f ? 1f : Math.Abs(Speed);
}
