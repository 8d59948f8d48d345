using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A layer of an animator controller, with its own state machine. The first layer animates the whole body, further layers can be limited to
/// parts of it.
/// </summary>
[Serializable]
public sealed class ControllerLayer : ControllerMachine
{
    /// <summary>How strongly the layer overrides the layers below. The first layer always has full weight.</summary>
    public float weight = 1f;

    /// <summary>Paths of the transforms that the layer animates, including their children. An empty list means all transforms.</summary>
    public List<string> mask = [];

    /// <summary>Whether components on the animator's object receive an inverse-kinematics callback for this layer.</summary>
    public bool inverseKinematics;

    /// <summary>Transitions from every state of the layer, which are checked before the states' own.</summary>
    public List<ControllerTransition> anyState = [];

    /// <summary>Adds a transition from every state except the target itself.</summary>
    public ControllerTransition FromAny(ControllerState target) => AddAny(target.Path);

    public ControllerTransition FromAny(ControllerMachine target) => AddAny(target.Path);

    public ControllerLayer Weight(float value)
    {
        weight = value;
        return this;
    }

    public ControllerLayer Moves(params ReadOnlySpan<string> paths)
    {
        mask.AddRange(paths);
        return this;
    }

    private ControllerTransition AddAny(string target)
    {
        var transition = new ControllerTransition { target = target };
        anyState.Add(transition);
        return transition;
    }
}
