using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>An animator controller prepared for playback, with all names resolved. Shared by all its animators.</summary>
internal sealed class ControllerPlan
{
    public static readonly ControllerPlan Empty = new(new AnimatorController());

    private readonly Dictionary<int, int> parameterIndices = [];
    private readonly Dictionary<int, string> names = [];
    private readonly Dictionary<string, PlannedState> states = [];
    private readonly Dictionary<string, ControllerMachine> machines = [];
    private readonly HashSet<int> complaints = [];
    private int machineCount;

    /// <exception cref="FormatException">The controller's data is inconsistent.</exception>
    public ControllerPlan(AnimatorController controller)
    {
        Controller = controller;
        Parameters = [.. controller.parameters];
        for (var i = 0; i < Parameters.Length; i++)
        {
            var hash = Name(Parameters[i].name);
            if (!parameterIndices.TryAdd(hash, i)) throw new FormatException($"The parameter {Parameters[i].name} is defined twice.");
        }

        Layers = [.. controller.layers.Select(static layer => new PlannedLayer(layer))];
        // All states must exist before the transitions between them are resolved.
        foreach (var layer in Layers) AddMachine(layer.Authored, layer.Authored.name, [], layer);
        foreach (var layer in Layers) Connect(layer);
    }

    public AnimatorController Controller { get; }
    public ControllerParameter[] Parameters { get; }
    public PlannedLayer[] Layers { get; }
    public int MachineCount => machineCount;

    /// <summary>The maximum number of clips in one state.</summary>
    public int MostClips { get; private set; }

    /// <summary>
    /// The behaviours that are copied for each animator. A string isn't copied, but stands for a new listener of the state or state machine
    /// with this name.
    /// </summary>
    public List<object> Behaviours { get; } = [];

    public PosePlan Pose { get; } = new();

    /// <summary>
    /// Returns the index of a parameter, or -1 with a warning if there is none with this name and type. Each warning is logged only once.
    /// </summary>
    public int Find(int hash, ParameterKind kind, Animator animator)
    {
        if (parameterIndices.TryGetValue(hash, out var index))
        {
            var found = Parameters[index].kind;
            if (found == kind || (found == ParameterKind.Trigger && kind == ParameterKind.Bool)) return index;
            if (complaints.Add(hash))
                EngineLog.Warning(
                    $"The parameter {Parameters[index].name} of {Controller.Name} has the type {found}, not {kind}.", animator);
            return -1;
        }

        if (complaints.Add(hash))
            EngineLog.Warning(
                $"The animator controller {Controller.Name} has no parameter {NameHash.NameOf(hash)}. "
                + $"Its parameters are: {string.Join(", ", Parameters.Select(static known => known.name))}.", animator);
        return -1;
    }

    /// <summary>
    /// Returns the index of a parameter that the controller's data refers to, and throws if there is none with this name and type.
    /// </summary>
    public int Parameter(string name, ParameterKind kind)
    {
        if (!parameterIndices.TryGetValue(NameHash.Of(name), out var index))
            throw new FormatException($"The controller has no parameter \"{name}\".");
        if (Parameters[index].kind != kind)
            throw new FormatException($"The parameter \"{name}\" has the type {Parameters[index].kind}, expected {kind}.");
        return index;
    }

    // Returns the hash of a name. Throws if two names have the same hash, because saves store only the hashes.
    private int Name(string name)
    {
        var hash = NameHash.Of(name);
        if (names.TryGetValue(hash, out var other) && other != name)
            throw new FormatException($"The names {name} and {other} have the same hash. Rename one of them.");
        names[hash] = name;
        return hash;
    }

    private void AddMachine(ControllerMachine machine, string path, PlannedMachine[] around, PlannedLayer layer)
    {
        machine.Path = path;
        Name(machine.name);
        if (!machines.TryAdd(path, machine)) throw new FormatException($"The state machine {path} is defined twice.");
        PlannedMachine[] inside = [.. around, new PlannedMachine(machineCount++, Add(machine.name, [], machine.behaviours))];
        foreach (var state in machine.states)
        {
            state.Path = $"{path}.{state.name}";
            var planned = new PlannedState(state, state.Path, inside, Add(state.name, state.names, state.behaviours));
            if (!states.TryAdd(state.Path, planned)) throw new FormatException($"The state {state.Path} is defined twice.");
            layer.States.TryAdd(Name(state.name), planned);
            layer.States.TryAdd(Name(state.Path), planned);
        }

        foreach (var child in machine.machines) AddMachine(child, $"{path}.{child.name}", inside, layer);
    }

    private BehaviourRange Add(string name, List<string> furtherNames, List<AnimatorBehaviour> behaviours)
    {
        // The listeners of a state's aliases are notified before the listener of its own name. For example, the state "AttackFinal" can
        // therefore set what its alias "Attack" has cleared.
        var start = Behaviours.Count;
        Behaviours.AddRange(furtherNames);
        Behaviours.Add(name);
        Behaviours.AddRange(behaviours);
        return new BehaviourRange(start, Behaviours.Count);
    }

    private void Connect(PlannedLayer layer)
    {
        layer.First = FirstOf(layer.Authored);
        layer.AnyState = Plan(layer.Authored.anyState, "Any", layer);
        Connect(layer.Authored, layer);
    }

    private void Connect(ControllerMachine machine, PlannedLayer layer)
    {
        foreach (var state in machine.states)
        {
            var planned = states[state.Path];
            try
            {
                planned.Motion = new PlannedMotion(state.motion, this, layer.Authored.mask);
                planned.SpeedParameter = state.speedParameter.Length == 0 ? -1 : Parameter(state.speedParameter, ParameterKind.Float);
                planned.Transitions = Plan(state.transitions, state.Path, layer);
            }
            catch (FormatException error)
            {
                throw new FormatException($"{state.Path}: {error.Message}", error);
            }

            MostClips = Math.Max(MostClips, planned.Motion.Clips.Length);
        }

        foreach (var child in machine.machines) Connect(child, layer);
    }

    private PlannedTransition[] Plan(List<ControllerTransition> transitions, string source, PlannedLayer layer)
    {
        var planned = new PlannedTransition[transitions.Count];
        for (var i = 0; i < planned.Length; i++)
        {
            var transition = transitions[i];
            // Distinguishes several transitions between the same two states.
            transition.NameHash = Name($"{source} -> {transition.target} {i}");
            layer.AllTransitions.Add(transition);
            planned[i] = new PlannedTransition(transition, Target(transition.target, layer), [.. transition.conditions.Select(Plan)]);
        }

        return planned;
    }

    private PlannedCondition Plan(ControllerCondition condition)
    {
        if (!parameterIndices.TryGetValue(NameHash.Of(condition.parameter), out var index))
            throw new FormatException(
                $"A transition depends on the parameter \"{condition.parameter}\", which the controller doesn't have.");
        return new PlannedCondition(index, Parameters[index].kind, condition.test, condition.value);
    }

    private PlannedState Target(string path, PlannedLayer layer)
    {
        var target = states.GetValueOrDefault(path) ?? (machines.TryGetValue(path, out var machine) ? FirstOf(machine) : null);
        if (target is null || !layer.States.ContainsValue(target)) throw new FormatException(
            $"A transition leads to \"{path}\", but its layer has no state or state machine with this path.");
        return target;
    }

    private PlannedState FirstOf(ControllerMachine machine)
    {
        if (machine.firstState.Length == 0)
        {
            if (machine.states.Count > 0) return states[machine.states[0].Path];
            if (machine.machines.Count > 0) return FirstOf(machine.machines[0]);
            throw new FormatException($"The state machine {machine.Path} contains no states.");
        }

        var path = $"{machine.Path}.{machine.firstState}";
        if (states.TryGetValue(path, out var state)) return state;
        return machines.TryGetValue(path, out var inner) ? FirstOf(inner) : throw new FormatException(
            $"The default state {path} doesn't exist.");
    }
}
