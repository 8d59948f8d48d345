using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Plays a controller on an object: moves its transforms, reports its states, and offers its root motion.
/// Everything can be asked and set at any time, also on objects that are switched off; only the evaluation waits.
/// </summary>
public sealed class Animator : Component
{
    [Serialized] private AnimatorController? controller;
    [Serialized] private AnimatorUpdateMode updateMode;
    private AnimatorPlayback? playback;
    private int steppedFrame = -1;

    /// <summary>What the animator plays. Another controller begins anew, with its first states and default parameters.</summary>
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            if (ReferenceEquals(controller, value)) return;
            controller = value;
            var last = playback;
            playback = null;
            if (last is not null && last.End()) ShowPose();
        }
    }

    public AnimatorUpdateMode UpdateMode
    {
        get => updateMode;
        set => updateMode = value;
    }

    /// <summary>How fast the animator plays; 0 freezes it.</summary>
    [field: Serialized]
    public float Speed { get; set; } = 1f;

    /// <summary>How far the last evaluation wants to move the object, in the world. Only the game applies it.</summary>
    public Vector3 DeltaPosition { get; private set; }

    /// <summary>How far it wants to turn it about the up axis.</summary>
    public Quaternion DeltaRotation { get; private set; } = Quaternion.Identity;

    public Quaternion RootRotation => Transform.Rotation;

    private AnimatorPlayback Playback => playback ??= new AnimatorPlayback(this, controller.OrNull()?.Plan ?? ControllerPlan.Empty);

    // Parameters, by the hash of their name.

    /// <summary>All parameters in the order of their saved values.</summary>
    public IReadOnlyList<ControllerParameter> Parameters => Playback.Plan.Parameters;

    public float GetFloat(int parameter) => Find(parameter, ParameterKind.Float) is >= 0 and var index ? Playback.Values.Float(index) : 0f;
    public int GetInteger(int parameter) => Find(parameter, ParameterKind.Integer) is >= 0 and var index ? Playback.Values[index] : 0;

    /// <summary>A bool, or whether a trigger is set.</summary>
    public bool GetBool(int parameter) => Find(parameter, ParameterKind.Bool) is >= 0 and var index && Playback.Values[index] != 0;

    public void SetFloat(int parameter, float value)
    {
        if (Find(parameter, ParameterKind.Float) is >= 0 and var index) Playback.Values.SetFloat(index, value);
    }

    /// <summary>Moves a float towards a value, ever slower; a damping time of 0 sets it at once.</summary>
    public void SetFloat(int parameter, float value, float dampingTime, float step)
    {
        var old = GetFloat(parameter);
        SetFloat(parameter, dampingTime <= 0f ? value : old + (value - old) * (1f - MathF.Exp(-step / dampingTime)));
    }

    public void SetInteger(int parameter, int value)
    {
        if (Find(parameter, ParameterKind.Integer) is >= 0 and var index) Playback.Values[index] = value;
    }

    /// <summary>Sets a bool or a trigger, or takes it back.</summary>
    public void SetBool(int parameter, bool value)
    {
        if (Find(parameter, ParameterKind.Bool) is >= 0 and var index) Playback.Values[index] = value ? 1 : 0;
    }

    // Layers.

    public int LayerCount => Playback.Layers.Length;

    /// <summary>The layer of this name, or -1.</summary>
    public int GetLayerIndex(string name) => Array.FindIndex(Playback.Layers, layer => layer.Layer.Authored.name == name);

    public float GetLayerWeight(int layer) => FindLayer(layer)?.Weight ?? 0f;

    /// <summary>How far a layer covers those below; the first one always counts in full.</summary>
    public void SetLayerWeight(int layer, float weight)
    {
        if (layer != 0 && FindLayer(layer) is { } found) found.Weight = weight;
    }

    // States, by the hash of their name or of their full path. A layer that the controller lacks plays nothing.

    /// <summary>The state that a layer plays; the source while a transition runs.</summary>
    public PlayingState GetCurrentState(int layer) => FindLayer(layer)?.Current.Playing ?? default;

    /// <summary>The state being entered; an empty answer when no transition runs.</summary>
    public PlayingState GetNextState(int layer) => FindLayer(layer)?.Next?.Playing ?? default;

    public bool IsInTransition(int layer) => FindLayer(layer)?.Next is not null;

    /// <summary>How far the running transition has come, 0 to 1; 0 when none runs.</summary>
    public float GetTransitionProgress(int layer) => FindLayer(layer)?.Progress ?? 0f;

    /// <summary>The name hash of the running transition; 0 for a cross-fade that code asked for, and when none runs.</summary>
    public int GetTransitionNameHash(int layer) => IsInTransition(layer) ? Playback.Layers[layer].TransitionHash : 0;

    /// <summary>What is left of the running transition: a <see cref="CrossFade"/> of this duration goes on where it stands.</summary>
    public float GetTransitionRest(int layer) => FindLayer(layer)?.Rest(Playback.Values) ?? 0f;

    public bool HasState(int layer, int state) => FindLayer(layer)?.Layer.States.ContainsKey(state) ?? false;

    /// <summary>Cuts to a state. Questions about the layer are answered accordingly at once, listeners hear
    /// of it in the next evaluation.</summary>
    public void Play(int state, int layer = 0, float normalizedTime = 0f)
    {
        if (FindState(state, layer) is { } found) Playback.Layers[layer].Play(found, normalizedTime, Playback.Values);
    }

    /// <summary>Blends to a state over a fraction of the present one's length.</summary>
    public void CrossFade(int state, float duration, int layer = 0, float normalizedTime = 0f)
    {
        if (FindState(state, layer) is { } found) Playback.Layers[layer].CrossFade(found, normalizedTime, duration, Playback.Values);
    }

    /// <summary>This animator's behaviours: by layer, then depth first in authored order.</summary>
    public IReadOnlyList<AnimatorBehaviour> Behaviours => Playback.Reports.Behaviours;

    protected internal override void OnEnabled() => Animators.Add(this);

    /// <summary>Empty, so that <see cref="ComponentLife.Started"/> tells when the components beside the
    /// animator have had their start.</summary>
    protected internal override void OnStart()
    {
    }

    protected internal override void OnDisabled() => Animators.Remove(this);
    protected internal override void OnDestroyed() => playback?.Reports.Disable();

    internal void StepPhysics()
    {
        if (!life.Started) return;
        steppedFrame = Time.FrameCount;
        Evaluate(Time.PhysicsStep);
    }

    internal void AdvanceFrame()
    {
        // Listeners sign up in their start; until then the object only has to look right.
        if (!life.Started) ShowPose();
        else if (steppedFrame == Time.FrameCount) return;
        else if (updateMode == AnimatorUpdateMode.Physics) Playback.ShowChanges();
        else Evaluate(updateMode == AnimatorUpdateMode.Unscaled ? Time.UnscaledDelta : Time.Delta);
    }

    internal void ShowPose() => Playback.ShowPose();

    internal void SetTravel((Vector3 Position, float Heading) travel)
    {
        DeltaPosition = Transform.TransformVector(travel.Position);
        DeltaRotation = Quaternion.AngleAxis(travel.Heading, Vector3.Up);
    }

    private void Evaluate(double seconds)
    {
        var passed = seconds * Speed;
        if (passed != 0.0 && double.IsFinite(passed))
        {
            Playback.Evaluate(passed);
            return;
        }

        SetTravel(default);
        Playback.ShowChanges();
    }

    private int Find(int parameter, ParameterKind kind) => Playback.Plan.Find(parameter, kind, this);
    private LayerPlayback? FindLayer(int layer) => (uint)layer < (uint)LayerCount ? Playback.Layers[layer] : null;

    private PlannedState? FindState(int state, int layer)
    {
        if (FindLayer(layer) is { } playing && playing.Layer.States.TryGetValue(state, out var found)) return found;
        EngineLog.Warning($"{controller?.Name} has no state {NameHash.NameOf(state)} in layer {layer}.", this);
        return null;
    }
}
