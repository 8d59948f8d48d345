using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>One thing that a character does, such as "Idle" or "Attack01", and the ways out of it.</summary>
[Serializable]
public sealed class ControllerState
{
    public string name = "";

    /// <summary>What the state plays; without a clip it counts as one second long.</summary>
    public StateMotion motion = new();

    public float speed = 1f;

    /// <summary>A float parameter that multiplies the speed, or empty.</summary>
    public string speedParameter = "";

    /// <summary>Further names under which listeners find the state, such as "Attack" on every swing.</summary>
    public List<string> names = [];

    public List<AnimatorBehaviour> behaviours = [];
    public List<ControllerTransition> transitions = [];

    /// <summary>"Layer.Machine.State", filled by whoever holds the state.</summary>
    public string Path { get; internal set; } = "";

    /// <summary>Adds a way to another state. Ways are tried in the order in which they were added.</summary>
    public ControllerTransition To(ControllerState state) => Add(state.Path);

    /// <summary>Adds a way to a machine's first state.</summary>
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
