using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A character's state machine as data: parameters, layers, states and transitions.</summary>
/// <example>
/// <code>
/// var rat = new AnimatorController("Rat").Float("Speed").Trigger("Bite");
/// var body = rat.Layer("Body");
/// var walking = body.State("Walking", StateMotion.Blend("Speed", (0f, idle), (1f, walk)));
/// var biting = body.State("Biting", bite);
/// walking.To(biting).When("Bite").Over(0.1f);
/// biting.To(walking).After(0.9f).Over(0.1f);
/// </code>
/// </example>
public sealed class AnimatorController : DataAsset
{
    public List<ControllerParameter> parameters = [];
    public List<ControllerLayer> layers = [];

    private ControllerPlan? plan;

    public AnimatorController()
    {
    }

    public AnimatorController(string name) => Name = name;

    /// <summary>
    /// Function that creates the behaviour for a name or alias. The behaviour receives the callbacks of all states and state machines with
    /// this name. Set once at program start.
    /// </summary>
    public static Func<string, AnimatorBehaviour>? NameListener { get; set; }

    public AnimatorController Float(string name, float defaultValue = 0f) => Add(name, ParameterKind.Float, defaultValue);
    public AnimatorController Integer(string name, int defaultValue = 0) => Add(name, ParameterKind.Integer, defaultValue);
    public AnimatorController Bool(string name, bool defaultValue = false) => Add(name, ParameterKind.Bool, defaultValue ? 1 : 0);
    public AnimatorController Trigger(string name) => Add(name, ParameterKind.Trigger, 0);

    /// <summary>Adds a layer on top of the existing ones. The first layer animates the whole body.</summary>
    public ControllerLayer Layer(string name)
    {
        var layer = new ControllerLayer { name = name, Path = name };
        layers.Add(layer);
        return layer;
    }

    /// <summary>Returns the name hash of each layer's first state.</summary>
    public int[] GetDefaultStates() => Array.ConvertAll(Plan.Layers, static layer => layer.First.NameHash);

    /// <summary>Returns all transitions of a layer, with their name hashes and durations.</summary>
    public IReadOnlyList<ControllerTransition> GetTransitions(int layer) => Plan.Layers[layer].AllTransitions;

    /// <summary>The playable form, created on first use. Later changes to the data have no effect.</summary>
    internal ControllerPlan Plan => plan ??= MakePlan();

    protected internal override void OnLoaded()
    {
        // Prepares the controller now, so that errors are reported on loading, not when the first character appears.
        if (layers.Count > 0) _ = Plan;
    }

    private ControllerPlan MakePlan()
    {
        try
        {
            return new ControllerPlan(this);
        }
        catch (FormatException error)
        {
            EngineLog.Error($"The animator controller {Name} can't be played: {error.Message}", this);
            return ControllerPlan.Empty;
        }
    }

    private AnimatorController Add(string name, ParameterKind kind, double defaultValue)
    {
        parameters.Add(new ControllerParameter { name = name, kind = kind, defaultValue = defaultValue });
        return this;
    }
}
