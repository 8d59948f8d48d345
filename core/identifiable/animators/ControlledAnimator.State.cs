using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>
/// Saves and loads the animator. Loading takes two steps: the states are applied at once with the animator paused; in the next frame the
/// unfinished transitions start and the animator continues.
/// </summary>
public partial class ControlledAnimator
{
    private ControllerParameter[] parameters = [];
    private SaveValueType[] parameterTypes = [];
    private ParameterValue[] parameterValues = [];
    private ParameterValue[] defaultParameterValues = [];
    private bool animatorDirty;

    /// <summary>The transitions that start in the next frame.</summary>
    public List<Crossfade> Crossfades { get; } = [];

    public override void SetState(IReader reader) => SetState(reader, []);

    /// <summary>Loads the state from data that continues with other values.</summary>
    /// <param name="following">
    /// The types of the first values after the animator's state. They show where it ends, because an older save can contain fewer
    /// parameters.
    /// </param>
    public void SetState(IReader reader, params ReadOnlySpan<SaveValueType> following)
    {
        if (!Initialize()) return;
        Crossfades.Clear();
        for (var layer = 0; layer < currentState.Length; layer++)
        {
            animator.SetLayerWeight(layer, reader.ReadSingle());
            var state = reader.ReadInt32();
            animator.Play(state, layer, reader.ReadSingle());
            // Set directly, because restoring a state must not be reported as a change.
            currentState[layer] = state;
            if (!reader.ReadBoolean()) continue;
            var duration = Math.Clamp(reader.ReadSingle(), 0f, 1f);
            var next = reader.ReadInt32();
            Crossfades.Add(new Crossfade(next, duration, layer, reader.ReadSingle()));
        }

        animator.Speed = 0f;
        var saved = CountSavedParameters(reader, following);
        for (var i = 0; i < parameters.Length; i++)
        {
            // A parameter that was added after the save keeps its default value.
            parameterValues[i] = i >= saved ? defaultParameterValues[i] : parameters[i].kind switch
            {
                ParameterKind.Float => new ParameterValue(reader.ReadSingle()),
                ParameterKind.Integer => new ParameterValue(reader.ReadInt32()),
                _ => new ParameterValue(reader.ReadBoolean()),
            };
        }

        animatorDirty = true;
    }

    public override void GetState(IWriter writer)
    {
        if (!Initialize()) return;
        for (var layer = 0; layer < currentState.Length; layer++)
        {
            var state = animator.GetCurrentState(layer);
            writer.Write(animator.GetLayerWeight(layer));
            writer.Write(state.NameHash);
            writer.Write(state.NormalizedTime);
            var hasNext = FindNext(layer, state, out var next);
            writer.Write(hasNext);
            if (!hasNext) continue;
            writer.Write(next.duration);
            writer.Write(next.state);
            writer.Write(next.normalizedTime);
        }

        for (var i = 0; i < parameters.Length; i++)
        {
            var value = animatorDirty ? parameterValues[i] : ReadParameter(parameters[i]);
            if (parameters[i].kind == ParameterKind.Float) writer.Write(value.floatValue);
            else if (parameters[i].kind == ParameterKind.Integer) writer.Write(value.intValue);
            else writer.Write(value.boolValue);
        }
    }

    /// <summary>
    /// Returns the duration of a transition as a fraction of its source state's length at the given speed. An unknown transition lasts for
    /// the whole state.
    /// </summary>
    public float GetTransitionNormalizedDuration(int layer, int hash, float sourceSpeed)
    {
        foreach (var transition in transitions[layer].transitions)
            if (transition.transitionID == hash) return transition.transitionNormalizedDuration / sourceSpeed;
        return 1f / sourceSpeed;
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder)
    {
        if (!animator.Exists()) return builder.AddToBuilderNotNull(animator);
        return defaultStates.Length != animator.LayerCount || transitions.Length != animator.LayerCount
            ? builder.AddToBuilderFormat("Baked values does not match statemachine. Bake required.")
            : builder;
    }

    /// <summary>
    /// Reads the animator's layers and parameters on first use, and again after the animator or its controller has been replaced. Returns
    /// false if there is no animator.
    /// </summary>
    [MemberNotNullWhen(true, nameof(animator))]
    private bool Initialize()
    {
        if (!animator.Exists()) return false;
        if (ReferenceEquals(initializedFor.Animator, animator) && ReferenceEquals(initializedFor.Controller, animator.Controller))
            return true;
        initializedFor = (animator, animator.Controller);
        parameters = [.. animator.Parameters];
        parameterTypes = Array.ConvertAll(parameters, static parameter => parameter.kind switch
        {
            ParameterKind.Float => SaveValueType.Float,
            ParameterKind.Integer => SaveValueType.Int,
            _ => SaveValueType.Bool,
        });
        parameterValues = new ParameterValue[parameters.Length];
        defaultParameterValues = Array.ConvertAll(parameters, ReadParameter);
        currentState = new int[animator.LayerCount];
        isCurrentStateSet = animatorDirty = false;
        Crossfades.Clear();
        if (defaultStates.Length != currentState.Length || transitions.Length != currentState.Length) Bake(animator);
        return true;
    }

    /// <summary>
    /// Returns how many parameters the saved state contains. New parameters are always added at the end, so an older save contains the
    /// first ones.
    /// </summary>
    private int CountSavedParameters(IReader reader, ReadOnlySpan<SaveValueType> following)
    {
        if (reader is not BinaryStateReader { Position: >= 0 } data) return parameters.Length;
        var found = new SaveValueType[parameters.Length + Math.Max(following.Length, 1)].AsSpan();
        found = found[..data.PeekTypes(found)];
        for (var count = Math.Min(parameters.Length, found.Length); count >= 0; count--)
        {
            var rest = found[count..];
            if (found[..count].SequenceEqual(parameterTypes.AsSpan(0, count))
                && (following.IsEmpty ? rest.IsEmpty : rest.StartsWith(following)))
                return count;
        }

        // The data doesn't fit. The reader logs which value is wrong.
        return parameters.Length;
    }

    // Parameters are restored first. The length of a blended state depends on them, and the duration of a transition from this state
    // depends on its length.
    private void CompleteLoad()
    {
        SetParameters(parameterValues);
        foreach (var crossfade in Crossfades) crossfade.Play(animator!);
        Crossfades.Clear();
        animatorDirty = false;
        animator!.Speed = 1f;
    }

    /// <summary>
    /// Returns the index of a loaded parameter value that will be applied in the next frame, so that a newer value can replace it;
    /// otherwise -1.
    /// </summary>
    private int FindWaiting(int id)
    {
        for (var i = animatorDirty ? parameters.Length - 1 : -1; i >= 0; i--)
            if (parameters[i].NameHash == id) return i;
        return -1;
    }

    private bool FindNext(int layer, PlayingState state, out Crossfade next)
    {
        next = default;
        if (animatorDirty)
        {
            foreach (var crossfade in Crossfades)
            {
                if (crossfade.layer != layer) continue;
                next = crossfade;
                return true;
            }

            return false;
        }

        if (!animator!.IsInTransition(layer)) return false;
        // A transition that was started by code has the hash 0. The table of durations doesn't contain such transitions, so the animator
        // provides the remaining time.
        var hash = animator.GetTransitionNameHash(layer);
        // The duration of a transition doesn't depend on whether the state plays forwards or in reverse. A paused state counts as playing
        // at speed 1.
        var speed = state.Speed == 0f ? 1f : Math.Abs(state.Speed);
        var rest = hash == 0 ? animator.GetTransitionRest(layer)
            : (1f - animator.GetTransitionProgress(layer)) * GetTransitionNormalizedDuration(layer, hash, speed);
        var entered = animator.GetNextState(layer);
        next = new Crossfade(entered.NameHash, rest, layer, entered.NormalizedTime);
        return true;
    }

    private ParameterValue ReadParameter(ControllerParameter parameter) => parameter.kind switch
    {
        ParameterKind.Float => new ParameterValue(animator!.GetFloat(parameter.NameHash)),
        ParameterKind.Integer => new ParameterValue(animator!.GetInteger(parameter.NameHash)),
        _ => new ParameterValue(animator!.GetBool(parameter.NameHash)),
    };

    private void SetParameters(ParameterValue[] values)
    {
        for (var i = 0; i < parameters.Length; i++)
        {
            var id = parameters[i].NameHash;
            if (parameters[i].kind == ParameterKind.Float) SetFloat(id, values[i].floatValue);
            else if (parameters[i].kind == ParameterKind.Integer) SetInteger(id, values[i].intValue);
            else SetBool(id, values[i].boolValue);
        }
    }
}
