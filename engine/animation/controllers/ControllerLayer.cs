using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A state machine of its own for the whole body or, above the first layer, a part of it.</summary>
[Serializable]
public sealed class ControllerLayer : ControllerMachine
{
    /// <summary>How far the layer covers those below. The first layer always counts in full.</summary>
    public float weight = 1f;

    /// <summary>Paths of the transforms that the layer moves, each with all below it; everything when empty.</summary>
    public List<string> mask = [];

    /// <summary>Whether the components on the animator's object get an inverse-kinematics call for this layer.</summary>
    public bool inverseKinematics;

    /// <summary>Ways from every state of the layer, tried before the states' own.</summary>
    public List<ControllerTransition> anyState = [];

    /// <summary>Adds a way from every state but the target itself.</summary>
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
