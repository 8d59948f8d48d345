using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Plays a controller on an object: moves its transforms, reports its states, and offers its root motion.</summary>
public sealed class Animator : Component
{
    [Serialized] private AnimatorController? controller;

    public AnimatorController? Controller
    {
        get => controller;
        set => controller = value;
    }

    [field: Serialized] public AnimatorUpdateMode UpdateMode { get; set; }

    /// <summary>How fast the animator plays; 0 freezes it.</summary>
    [field: Serialized] public float Speed { get; set; } = 1f;

    /// <summary>How far the last evaluation wants to move the object, in the world. Nobody applies it but the game.</summary>
    public Vector3 DeltaPosition { get; private set; }

    /// <summary>How far it wants to turn it.</summary>
    public Quaternion DeltaRotation { get; private set; } = Quaternion.Identity;

    public Quaternion RootRotation => Transform.Rotation;

    // Parameters, by the hash of their name.

    /// <summary>All parameters in the order of their saved values.</summary>
    public IReadOnlyList<ControllerParameter> Parameters => throw new NotImplementedException();

    public float GetFloat(int parameter) => throw new NotImplementedException();
    public int GetInteger(int parameter) => throw new NotImplementedException();

    /// <summary>A bool, or whether a trigger is set.</summary>
    public bool GetBool(int parameter) => throw new NotImplementedException();

    public void SetFloat(int parameter, float value) => throw new NotImplementedException();

    /// <summary>Moves a float towards a value, ever slower; a damping time of 0 sets it at once.</summary>
    public void SetFloat(int parameter, float value, float dampingTime, float step) => throw new NotImplementedException();

    public void SetInteger(int parameter, int value) => throw new NotImplementedException();
    public void SetBool(int parameter, bool value) => throw new NotImplementedException();

    // Layers.

    public int LayerCount => throw new NotImplementedException();

    /// <summary>The layer of this name, or -1.</summary>
    public int GetLayerIndex(string name) => throw new NotImplementedException();

    public float GetLayerWeight(int layer) => throw new NotImplementedException();
    public void SetLayerWeight(int layer, float weight) => throw new NotImplementedException();

    // States, by the hash of their name or of their full path.

    /// <summary>The state that a layer plays; the source while a transition runs.</summary>
    public PlayingState GetCurrentState(int layer) => throw new NotImplementedException();

    /// <summary>The state being entered; an empty answer when no transition runs.</summary>
    public PlayingState GetNextState(int layer) => throw new NotImplementedException();

    public bool IsInTransition(int layer) => throw new NotImplementedException();

    /// <summary>How far the running transition has come, 0 to 1; 0 when none runs.</summary>
    public float GetTransitionProgress(int layer) => throw new NotImplementedException();

    /// <summary>The name hash of the running transition; 0 for a cross-fade that code asked for.</summary>
    public int GetTransitionNameHash(int layer) => throw new NotImplementedException();

    public bool HasState(int layer, int state) => throw new NotImplementedException();

    /// <summary>Cuts to a state.</summary>
    public void Play(int state, int layer = 0, float normalizedTime = 0f) => throw new NotImplementedException();

    /// <summary>Blends to a state over a fraction of the present one's length.</summary>
    public void CrossFade(int state, float duration, int layer = 0, float normalizedTime = 0f) => throw new NotImplementedException();

    /// <summary>This animator's behaviours: by layer, then depth first in authored order.</summary>
    public IReadOnlyList<AnimatorBehaviour> Behaviours => throw new NotImplementedException();
}
