/*
 * Puts a layer of bookkeeping between callers and an Animator, so that a loaded state can wait for
 * the next frame. Initialize reads layers and parameters and repeats this when the animator or
 * controller changes. While animatorDirty is set, loaded values wait in parameterValues and
 * Crossfades, where setters can replace them and getters find them. OnFrame first completes such a
 * load, then compares each layer's state with currentState to report changes. Bake fills the
 * per-layer tables that resetting and saving transitions rely on.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Controls an animator, reports its state changes, and saves its states, unfinished transitions and parameters.</summary>
public partial class ControlledAnimator : StateBehaviour, IControlledAnimator, IController
{
    public Animator? animator;

    /// <summary>The default state of each layer, read from the controller.</summary>
    public int[] defaultStates = [];

    /// <summary>
    /// One entry per layer, parallel to defaultStates. GetTransitionNormalizedDuration searches an
    /// entry by hash and divides by the speed: a duration of 0.25 at speed 2 gives 0.125.
    /// </summary>
    public AnimatorTransitionCollection[] transitions = [];

    private readonly SafeAction<int, int, int> onAnimatorStateChanged = new();
    private ForwarderSlot<AnimatorIKForwarder> inverseKinematics;
    private ForwarderSlot<AnimatorMoveForwarder> move;

    // The animator and controller for which the layers and parameters were read.
    private (Animator? Animator, AnimatorController? Controller) initializedFor;
    /// <summary>
    /// The state hash last seen in each layer. Its length is the layer count found by Initialize,
    /// and loops and range checks use it as such.
    /// </summary>
    private int[] currentState = [];
    /// <summary>
    /// False until OnFrame has filled currentState once after initialization. Without it, the
    /// initial zeros would be reported as previous states.
    /// </summary>
    private bool isCurrentStateSet;

    /// <summary>Raised in the frame after a state change, with the layer and the hashes of the previous and new state.</summary>
    public event Action<int, int, int> OnAnimatorStateChanged
    {
        add => onAnimatorStateChanged.Subscribe(value);
        remove => onAnimatorStateChanged.Unsubscribe(value);
    }

    public new event Action<SceneObject, int> OnAnimatorIK
    {
        // The forwarder goes on the animator's object, or on this component's object if there is
        // no animator.
        add => inverseKinematics.Ensure(animator.OrNull()?.Object ?? Object).AnimatorIK += value;
        remove
        {
            // The handler is removed first, because Release destroys the forwarder only if its
            // subscriber count has dropped to 0.
            if (inverseKinematics.Current is { } forwarder) forwarder.AnimatorIK -= value;
            inverseKinematics.Release();
        }
    }

    /// <summary>Raised when the animator has calculated its root motion.</summary>
    public new event Action<SceneObject> OnAnimatorMove
    {
        add => move.Ensure(animator.OrNull()?.Object ?? Object).AnimatorMove += value;
        remove
        {
            if (move.Current is { } forwarder) forwarder.AnimatorMove -= value;
            move.Release();
        }
    }

    public IReadOnlyList<ControllerParameter> Parameters => animator!.Parameters;
    public Vector3 DeltaPosition => animator!.DeltaPosition;
    public Quaternion DeltaRotation => animator!.DeltaRotation;

    public object? ControlledObject
    {
        get => animator.OrNull();
        // The result is dropped here, so a caller that must know whether the object was accepted
        // calls SetControlledObject.
        set => SetControlledObject(value);
    }

    /// <summary>
    /// Only the reference changes here. The next Initialize call notices it and reads layers,
    /// parameters and default values again.
    /// </summary>
    public bool SetControlledObject(object? controlledObject) => ControlledField.TrySet(ref animator, controlledObject);


    public bool IsCurrentState(string stateName, int layer) => animator!.GetCurrentState(layer).Is(stateName);
    public string GetCurrentClipNames(int layer) => string.Join(", ", animator!.GetCurrentState(layer).ClipNames);
    public bool HasState(int layerIndex, int stateID) => Initialize() && animator!.HasState(layerIndex, stateID);

    public void CrossFade(int stateNameHash, float transitionDuration, int layer, float normalizedTime)
    {
        // The new transition is queued after the loaded ones, because it was requested later.
        if (animatorDirty) Crossfades.Add(new Crossfade(stateNameHash, transitionDuration, layer, normalizedTime));
        else animator!.CrossFade(stateNameHash, transitionDuration, layer, normalizedTime);
    }

    /// <summary>Resets a layer to its default state.</summary>
    public void Stop(int layer)
    {
        if (Initialize()) animator.Play(defaultStates[layer], layer);
    }

    public void Stop()
    {
        for (var layer = 0; layer < currentState.Length; layer++) Stop(layer);
    }

    /// <summary>Resets states and parameters to their values at the component's creation.</summary>
    public void DoReset()
    {
        if (!Initialize()) return;
        Crossfades.Clear();
        // Cleared before SetParameters, so that the setters no longer look for waiting values and
        // OnFrame doesn't apply the abandoned load over the reset.
        animatorDirty = false;
        Stop();
        // These values were read when Initialize last did its full work, so after a change of
        // animator or controller they date from that moment, not from the component's creation.
        SetParameters(defaultParameterValues);
        // SetState may have paused the animator, and the CompleteLoad that would have resumed it
        // no longer runs.
        animator.Speed = 1f;
    }

    public bool AddStateEnterListener(string state, Action handler) => animator!.AddStateEnterListener(state, handler);
    public bool AddStateExitListener(string state, Action handler) => animator!.AddStateExitListener(state, handler);
    public bool AddStateMachineEnterListener(string state, Action handler) => animator!.AddStateMachineEnterListener(state, handler);
    public bool AddStateMachineExitListener(string state, Action handler) => animator!.AddStateMachineExitListener(state, handler);

    public bool AddStateNormalizedTimeListener(string state, float normalizedTime, Action<string, float> handler) =>
        animator!.AddStateNormalizedTimeListener(state, normalizedTime, handler);

    public void LogStateSubscriptionError(string state, Delegate handler) =>
        EngineLog.Error($"Failed to sign up state listener event \"{state}\" in {handler.Method.DeclaringType?.Name}", this);


    public void SetLayerWeight(int layer, float value)
    {
        if (Initialize() && layer < currentState.Length) animator.SetLayerWeight(layer, value);
    }

    /// <summary>
    /// With 2 layers, index 2 gives 0, as does a missing animator.
    /// </summary>
    public float GetLayerWeight(int layer) => Initialize() && layer < currentState.Length ? animator.GetLayerWeight(layer) : 0f;


    public bool HasParameter(int id) => Initialize() && Array.Exists(parameters, parameter => parameter.NameHash == id);

    /// <summary>
    /// Triggers take the path of bools, and loading and saving also treat each kind other than
    /// Float and Integer as a bool.
    /// </summary>
    public void SetTrigger(int id) => SetBool(id, true);
    public void ResetTrigger(int id) => SetBool(id, false);

    public void SetBool(int id, bool value)
    {
        // CompleteLoad will write parameterValues to the animator, so a value set only there would
        // be lost. If false was loaded and true is set before the next frame, true is applied.
        if (FindWaiting(id) is >= 0 and var index) parameterValues[index] = new ParameterValue(value);
        animator!.SetBool(id, value);
    }

    public void SetInteger(int id, int value)
    {
        if (FindWaiting(id) is >= 0 and var index) parameterValues[index] = new ParameterValue(value);
        animator!.SetInteger(id, value);
    }

    /// <summary>
    /// Until CompleteLoad has run, the animator may still hold the value from before the load, so a
    /// waiting value takes precedence.
    /// </summary>
    public bool GetBool(int id) => FindWaiting(id) is >= 0 and var index ? parameterValues[index].boolValue : animator!.GetBool(id);
    public float GetFloat(int id) => FindWaiting(id) is >= 0 and var index ? parameterValues[index].floatValue : animator!.GetFloat(id);
    public int GetInteger(int id) => FindWaiting(id) is >= 0 and var index ? parameterValues[index].intValue : animator!.GetInteger(id);

    public void SetFloat(int id, float value)
    {
        // Checked before both writes, so that NaN or infinity reaches neither the waiting values,
        // which GetState can save, nor the animator.
        if (!float.IsFinite(value))
        {
            EngineLog.Error($"Attempted setting {id} to {(float.IsNaN(value) ? "NaN" : "infinity")}.", this);
            return;
        }

        if (FindWaiting(id) is >= 0 and var index) parameterValues[index] = new ParameterValue(value);
        animator!.SetFloat(id, value);
    }

    public void SetFloat(int id, float value, float dampTime, float deltaTime)
    {
        if (float.IsFinite(value)) animator!.SetFloat(id, value, dampTime, deltaTime);
    }

    protected override void OnReset() => animator = Get<Animator>();

    /// <summary>
    /// Initialize bakes only if the number of layers differs, so it wouldn't notice a changed
    /// duration or default state. Baking on each edit covers that.
    /// </summary>
    protected override void OnEdited()
    {
        if (animator.Exists()) Bake(animator);
    }

    /// <summary>
    /// Captures the default parameter values early. If there is no animator yet, a later Initialize
    /// call does this.
    /// </summary>
    protected override void OnCreated() => Initialize();

    protected override void OnFrame()
    {
        if (!Initialize()) return;
        if (animatorDirty) CompleteLoad();
        for (var layer = 0; layer < currentState.Length; layer++)
        {
            var previous = currentState[layer];
            var current = animator.GetCurrentState(layer).NameHash;
            // Stored even if nothing is reported, so each change is raised once: going from 11 to
            // 42 in layer 0 raises (0, 11, 42), and the next frame compares with 42.
            currentState[layer] = current;
            if (isCurrentStateSet && current != previous) onAnimatorStateChanged.Invoke(layer, previous, current);
        }

        isCurrentStateSet = true;
    }

    /// <summary>
    /// Replaces both tables together, which keeps their lengths equal. Without a controller, both
    /// end up empty.
    /// </summary>
    private void Bake(Animator source)
    {
        defaultStates = source.Controller.OrNull()?.GetDefaultStates() ?? [];
        transitions = new AnimatorTransitionCollection[defaultStates.Length];
        for (var layer = 0; layer < transitions.Length; layer++)
        {
            // Controller can't be null here, because without one the table is empty and the loop
            // doesn't run.
            var found = source.Controller!.GetTransitions(layer);
            var baked = new AnimatorTransition[found.Count];
            for (var i = 0; i < baked.Length; i++) baked[i] = new AnimatorTransition(found[i].NameHash, found[i].duration);
            transitions[layer] = new AnimatorTransitionCollection { transitions = baked };
        }
    }
}
