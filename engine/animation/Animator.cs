using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Plays an animator controller on an object: moves its transforms, reports its states and provides its root motion. All members can also
/// be used while the object is inactive, but the animation doesn't advance then.
/// </summary>
public sealed class Animator : Component
{
    [Serialized] private AnimatorController? controller;
    [Serialized] private AnimatorUpdateMode updateMode;
    private AnimatorPlayback? playback;
    private int steppedFrame = -1;

    /// <summary>The controller to play. A new controller starts with the first state of each layer and default parameters.</summary>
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

    /// <summary>Playback speed factor; 0 freezes the animation.</summary>
    [field: Serialized]
    public float Speed { get; set; } = 1f;

    /// <summary>The root motion of the most recent evaluation, in world space. The animator doesn't apply it; the game does.</summary>
    public Vector3 DeltaPosition { get; private set; }

    /// <summary>The root rotation of the most recent evaluation, about the up axis. The game applies it.</summary>
    public Quaternion DeltaRotation { get; private set; } = Quaternion.Identity;

    public Quaternion RootRotation => Transform.Rotation;

    private AnimatorPlayback Playback => playback ??= new AnimatorPlayback(this, controller.OrNull()?.Plan ?? ControllerPlan.Empty);

    // The following members access parameters by the hash of their name.

    /// <summary>All parameters, in the order in which their values are saved.</summary>
    public IReadOnlyList<ControllerParameter> Parameters => Playback.Plan.Parameters;

    public float GetFloat(int parameter) => Find(parameter, ParameterKind.Float) is >= 0 and var index ? Playback.Values.Float(index) : 0f;
    public int GetInteger(int parameter) => Find(parameter, ParameterKind.Integer) is >= 0 and var index ? Playback.Values[index] : 0;

    /// <summary>Returns the value of a bool parameter, or whether a trigger is set.</summary>
    public bool GetBool(int parameter) => Find(parameter, ParameterKind.Bool) is >= 0 and var index && Playback.Values[index] != 0;

    public void SetFloat(int parameter, float value)
    {
        if (Find(parameter, ParameterKind.Float) is >= 0 and var index) Playback.Values.SetFloat(index, value);
    }

    /// <summary>Moves a float parameter towards a value with exponential damping. A damping time of 0 sets the value immediately.</summary>
    public void SetFloat(int parameter, float value, float dampingTime, float step)
    {
        var old = GetFloat(parameter);
        SetFloat(parameter, dampingTime <= 0f ? value : old + (value - old) * (1f - MathF.Exp(-step / dampingTime)));
    }

    public void SetInteger(int parameter, int value)
    {
        if (Find(parameter, ParameterKind.Integer) is >= 0 and var index) Playback.Values[index] = value;
    }

    /// <summary>Sets a bool parameter or a trigger.</summary>
    public void SetBool(int parameter, bool value)
    {
        if (Find(parameter, ParameterKind.Bool) is >= 0 and var index) Playback.Values[index] = value ? 1 : 0;
    }

    // The following members access layers by their index.

    public int LayerCount => Playback.Layers.Length;

    /// <summary>Returns the index of a layer, or -1.</summary>
    public int GetLayerIndex(string name) => Array.FindIndex(Playback.Layers, layer => layer.Layer.Authored.name == name);

    public float GetLayerWeight(int layer) => FindLayer(layer)?.Weight ?? 0f;

    /// <summary>Sets the weight with which a layer overrides the layers below. The first layer always has full weight.</summary>
    public void SetLayerWeight(int layer, float weight)
    {
        if (layer != 0 && FindLayer(layer) is { } found) found.Weight = weight;
    }

    // The following members identify states by the hash of their name or full path. For a layer that doesn't exist, the results are empty.

    /// <summary>Returns the state that a layer plays. During a transition, this is the source state.</summary>
    public PlayingState GetCurrentState(int layer) => FindLayer(layer)?.Current.Playing ?? default;

    /// <summary>Returns the target state of the running transition, or an empty state if there is none.</summary>
    public PlayingState GetNextState(int layer) => FindLayer(layer)?.Next?.Playing ?? default;

    public bool IsInTransition(int layer) => FindLayer(layer)?.Next is not null;

    /// <summary>Returns the progress of the running transition, 0 to 1; 0 if there is none.</summary>
    public float GetTransitionProgress(int layer) => FindLayer(layer)?.Progress ?? 0f;

    /// <summary>
    /// Returns the name hash of the running transition; 0 if there is none, or if it was started by <see cref="CrossFade"/>.
    /// </summary>
    public int GetTransitionNameHash(int layer) => IsInTransition(layer) ? Playback.Layers[layer].TransitionHash : 0;

    /// <summary>
    /// Returns how much of the running transition remains, as a fraction of the source state's length. Pass this value to
    /// <see cref="CrossFade"/> to continue a saved transition.
    /// </summary>
    public float GetTransitionRest(int layer) => FindLayer(layer)?.Rest(Playback.Values) ?? 0f;

    public bool HasState(int layer, int state) => FindLayer(layer)?.Layer.States.ContainsKey(state) ?? false;

    /// <summary>
    /// Switches a layer to a state without a transition. <see cref="GetCurrentState"/> returns the new state immediately; behaviours are
    /// notified in the next update of the animator.
    /// </summary>
    public void Play(int state, int layer = 0, float normalizedTime = 0f)
    {
        if (FindState(state, layer) is { } found) Playback.Layers[layer].Play(found, normalizedTime, Playback.Values);
    }

    /// <summary>Starts a transition to a state. The duration is a fraction of the current state's length.</summary>
    public void CrossFade(int state, float duration, int layer = 0, float normalizedTime = 0f)
    {
        if (FindState(state, layer) is { } found) Playback.Layers[layer].CrossFade(found, normalizedTime, duration, Playback.Values);
    }

    /// <summary>This animator's behaviours, ordered by layer and then as the controller defines them, including nested machines.</summary>
    public IReadOnlyList<AnimatorBehaviour> Behaviours => Playback.Reports.Behaviours;

    protected internal override void OnEnabled() => Animators.Add(this);

    /// <summary>
    /// Intentionally empty. Without this override, <see cref="ComponentLife.Started"/> would be true for the animator before the other
    /// components of its object have started.
    /// </summary>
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
        // Until the animator has started, the pose is shown without any callbacks, because other components only register their listeners
        // in their start callback.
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
