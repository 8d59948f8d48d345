using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>States that belong together, such as "Fight"; machines may lie in machines.</summary>
[Serializable]
public class ControllerMachine
{
    public string name = "";

    /// <summary>The name of the state or machine inside that is entered first; the first one when empty.</summary>
    public string firstState = "";

    public List<AnimatorBehaviour> behaviours = [];
    public List<ControllerState> states = [];
    public List<ControllerMachine> machines = [];

    /// <summary>"Layer.Machine", filled by whoever holds the machine.</summary>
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
