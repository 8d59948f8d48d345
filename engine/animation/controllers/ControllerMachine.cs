using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A group of related states, such as "Fight". Machines can be nested.</summary>
[Serializable]
public class ControllerMachine
{
    public string name = "";

    /// <summary>Name of the state or nested machine that is entered first. If empty, the first state is used.</summary>
    public string firstState = "";

    public List<AnimatorBehaviour> behaviours = [];
    public List<ControllerState> states = [];
    public List<ControllerMachine> machines = [];

    /// <summary>The full path "Layer.Machine", set when the machine is added to its parent.</summary>
    public string Path { get; internal set; } = "";

    public ControllerState State(string name, StateMotion? motion = null)
    {
        var state = new ControllerState { name = name, motion = motion ?? new StateMotion(), Path = $"{Path}.{name}" };
        states.Add(state);
        return state;
    }

    public ControllerMachine Machine(string name)
    {
        var machine = new ControllerMachine { name = name, Path = $"{Path}.{name}" };
        machines.Add(machine);
        return machine;
    }

    public ControllerMachine StartsWith(string stateOrMachine)
    {
        firstState = stateOrMachine;
        return this;
    }

    public ControllerMachine With(AnimatorBehaviour behaviour)
    {
        behaviours.Add(behaviour);
        return this;
    }
}
