using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A state of a character, such as "Idle" or "Attack01", with its outgoing transitions.</summary>
[Serializable]
public sealed class ControllerState
{
    public string name = "";

    /// <summary>The animation that the state plays. A state without a clip has a length of one second.</summary>
    public StateMotion motion = new();

    public float speed = 1f;

    /// <summary>Name of a float parameter by which the speed is multiplied, or empty.</summary>
    public string speedParameter = "";

    /// <summary>Aliases under which listeners are also notified about the state, such as "Attack" for all attack states.</summary>
    public List<string> names = [];

    public List<AnimatorBehaviour> behaviours = [];
    public List<ControllerTransition> transitions = [];

    /// <summary>The full path "Layer.Machine.State", set when the state is added to its machine.</summary>
    public string Path { get; internal set; } = "";

    /// <summary>Adds a transition to another state. Transitions are checked in the order in which they were added.</summary>
    public ControllerTransition To(ControllerState state) => Add(state.Path);

    /// <summary>Adds a transition to the first state of a machine.</summary>
    public ControllerTransition To(ControllerMachine machine) => Add(machine.Path);

    public ControllerState Speed(float value)
    {
        speed = value;
        return this;
    }

    public ControllerState SpeedBy(string parameter)
    {
        speedParameter = parameter;
        return this;
    }

    public ControllerState Named(string furtherName)
    {
        names.Add(furtherName);
        return this;
    }

    public ControllerState With(AnimatorBehaviour behaviour)
    {
        behaviours.Add(behaviour);
        return this;
    }

    private ControllerTransition Add(string target)
    {
        var transition = new ControllerTransition { target = target };
        transitions.Add(transition);
        return transition;
    }
}
