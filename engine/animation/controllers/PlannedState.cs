using System;

namespace Engine;

/// <summary>A state with everything found that its name, its parameters and its transitions mean.</summary>
internal sealed class PlannedState(ControllerState authored, string path, PlannedMachine[] machines, BehaviourRange behaviours)
{
    public readonly string Name = authored.name;
    public readonly string Path = path;
    public readonly int NameHash = Engine.NameHash.Of(authored.name);
    public readonly int PathHash = Engine.NameHash.Of(path);
    public readonly float Speed = authored.speed;

    /// <summary>The machines around the state, outermost first.</summary>
    public readonly PlannedMachine[] Machines = machines;

    public readonly BehaviourRange Behaviours = behaviours;
    public PlannedMotion Motion = null!;
    public int SpeedParameter = -1;
    public PlannedTransition[] Transitions = [];

    /// <summary>The authored speed as a divisor: how much faster than at speed 1 a transition out of the state runs.</summary>
    public float TransitionSpeed => Speed == 0f ? 1f : Math.Abs(Speed);
}
