/*
 * Keeps the snapshot weights at the start and the end of a transition and derives the current
 * blend from the audio clock. TransitionTo makes the current blend the new origin and lets the
 * engine's mixer move to the destination. GetState writes changed parameters, the transition's
 * timing and the weights; SetState reads them in the same order. After loading an unfinished
 * transition, the saved blend is applied first, and Update starts the rest of the transition once
 * the delay has passed.
 */
using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.LegacyManagers;

/// <summary>Blends a mixer between snapshots and tracks the progress, so that an unfinished transition can be saved.</summary>
public sealed class ControlledAudioMixer : IState
{
    /// <summary>
    /// Time in seconds that the mixer needs to restore a saved blend of snapshots. The interrupted transition continues after this delay.
    /// </summary>
    private const double SET_TRANSITION_DELAY = 0.05;

    private readonly string[] exposedParameters;
    /// <summary>
    /// Values at construction, in the order of exposedParameters; saving compares against them.
    /// </summary>
    private readonly float[] defaultExposedParameterValues;
    private readonly MixerSnapshot[] snapshots;
    private readonly SnapshotState originSnapshot;
    private SnapshotState destinationSnapshot;
    /// <summary>
    /// Scratch state that trades places with destinationSnapshot, so that a transition needs no new
    /// allocation of weights.
    /// </summary>
    private SnapshotState snapshotBuffer;
    /// <summary>
    /// Clock time after which Update resumes a loaded transition; null if none is waiting.
    /// </summary>
    private double? delayedTransitionTime;
    private float delayedTransitionTimeToReach;
    private double transitionStartTime;
    private float transitionDuration;

    public ControlledAudioMixer(AudioMixerInfo info) : this(info.audioMixer!, info.snapshots, info.defaultSnapshotIndex, info.parameters)
    {
    }

    public ControlledAudioMixer(AudioMixer mixer, MixerSnapshot[] snapshots, int defaultSnapshotIndex, string[] exposedParameters)
    {
        AudioMixer = mixer;
        this.snapshots = snapshots;
        this.exposedParameters = exposedParameters;
        originSnapshot = new SnapshotState(snapshots);
        // An index out of range, such as -1, leaves all weights at 0.
        if (snapshots.IsInRange(defaultSnapshotIndex)) originSnapshot.SetState([snapshots[defaultSnapshotIndex]], [1f]);
        destinationSnapshot = new SnapshotState(snapshots);
        destinationSnapshot.SetState(originSnapshot, originSnapshot, 0f);
        snapshotBuffer = new SnapshotState(snapshots);
        defaultExposedParameterValues = GetExposedParameterValues();
    }

    public AudioMixer AudioMixer { get; }

    private static double Now => AudioManager.FrameDspTime;
    private double TransitionEndTime => transitionStartTime + transitionDuration;
    private bool IsInTransition => Now < TransitionEndTime;

    /// <summary>
    /// A duration of 0 counts as finished, which also avoids an empty range in the interpolation.
    /// </summary>
    private float TransitionT => transitionDuration > 0f ? MathUtility.InverseLerp(transitionStartTime, TransitionEndTime, Now) : 1f;

    public void TransitionTo(MixerSnapshot? snapshot, float timeToReach)
    {
        if (snapshot.Exists()) TransitionTo([snapshot], [1f], timeToReach);
        else EngineLog.Error("Snapshot may not be null");
    }

    public void TransitionTo(MixerSnapshot[]? snapshots, float[]? normalizedWeights, float timeToReach)
    {
        if (snapshots is null || normalizedWeights is null)
        {
            EngineLog.Error(snapshots is null ? "Snapshots may not be null" : "Weights may not be null");
            return;
        }

        // The buffer is filled first, so a blend without any snapshot of this mixer returns here
        // and leaves the running transition as it was.
        if (!snapshotBuffer.SetState(snapshots, normalizedWeights)) return;
        // This must come before the new duration, start time and destination are set, because
        // TransitionT and the old destination still describe the old transition. Halfway from
        // weight 1 to 0, the new origin gets 0.5 and the blend continues without a jump.
        originSnapshot.SetState(originSnapshot, destinationSnapshot, TransitionT);
        transitionDuration = MathUtility.ClampPositiveOrZero(timeToReach);
        transitionStartTime = Now;
        (destinationSnapshot, snapshotBuffer) = (snapshotBuffer, destinationSnapshot);
        destinationSnapshot.ApplyState(AudioMixer, transitionDuration);
        // A loaded transition that is still waiting must not override this newer one.
        delayedTransitionTime = null;
    }

    /// <summary>Returns the current weight of a snapshot, from 0 to 1.</summary>
    public float GetTransitionProgressTowards(MixerSnapshot snapshot)
    {
        var index = snapshots.IndexOf(snapshot);
        return index < 0 ? 0f : originSnapshot[index] + (destinationSnapshot[index] - originSnapshot[index]) * TransitionT;
    }

    public bool IsInSnapshot(MixerSnapshot snapshot) => GetTransitionProgressTowards(snapshot) >= 1f;

    public bool HasParameter(string name) => exposedParameters.Contains(name);
    public bool GetFloat(string name, out float value) => AudioMixer.TryGetVolume(name, out value);
    public bool SetFloat(string name, float value) => AudioMixer.TrySetVolume(name, value);

    public float[] GetExposedParameterValues() => Array.ConvertAll(exposedParameters, name =>
    {
        if (!GetFloat(name, out var value)) EngineLog.Error($"Can not get parameter {name}");
        return value;
    });

    public void GetState(IWriter writer)
    {
        var values = GetExposedParameterValues();
        // One flag per parameter comes first, then only the values that differ from their
        // defaults. SetState relies on this order, as no names are stored.
        using (var flags = new BooleanWriter(writer))
            for (var i = 0; i < values.Length; i++) flags.Write(values[i] == defaultExposedParameterValues[i]);
        for (var i = 0; i < values.Length; i++)
            if (values[i] != defaultExposedParameterValues[i]) writer.Write(values[i]);

        var isMoving = IsInTransition;
        using (var flags = new BooleanWriter(writer)) flags.Write(isMoving);
        if (isMoving)
        {
            // The start is stored relative to now, since the clock can differ when loading. A
            // transition begun 2 seconds ago is stored as -2, and loading it at 100 gives a start
            // of 98.
            writer.Write(transitionStartTime - Now);
            writer.Write(transitionDuration);
            originSnapshot.GetState(writer);
        }

        destinationSnapshot.GetState(writer);
    }

    public void SetState(IReader reader)
    {
        var isDefault = new bool[exposedParameters.Length];
        var flags = new BooleanReader(reader);
        for (var i = 0; i < isDefault.Length; i++) isDefault[i] = flags.Read();
        for (var i = 0; i < isDefault.Length; i++)
        {
            var value = isDefault[i] ? defaultExposedParameterValues[i] : reader.ReadSingle();
            if (!SetFloat(exposedParameters[i], value)) EngineLog.Error($"Can not set parameter {exposedParameters[i]}");
        }

        delayedTransitionTime = null;
        var isMoving = new BooleanReader(reader).Read();
        if (isMoving)
        {
            transitionStartTime = reader.ReadDouble() + Now;
            transitionDuration = reader.ReadSingle();
            originSnapshot.SetState(reader);
        }
        else
        {
            // With duration 0 TransitionT is 1, so the weights left in originSnapshot have no
            // effect.
            transitionDuration = 0f;
        }

        destinationSnapshot.SetState(reader);
        if (!isMoving)
        {
            destinationSnapshot.ApplyState(AudioMixer, 0f);
            return;
        }

        // Restores the blend that had been reached; for a transition of 4 seconds that began 1
        // second ago, TransitionT is 0.25.
        snapshotBuffer.SetState(originSnapshot, destinationSnapshot, TransitionT);
        snapshotBuffer.ApplyState(AudioMixer, 0f);
        delayedTransitionTime = Now + SET_TRANSITION_DELAY;
        // The delay is taken off the remaining time so that the end stays the same: with 3 seconds
        // left, 2.95 remain. If less than the delay is left, the result is 0.
        delayedTransitionTimeToReach = (float)Math.Max(TransitionEndTime - Now - SET_TRANSITION_DELAY, 0.0);
    }

    internal void Update()
    {
        // Comparing null gives false, so this returns both when nothing is waiting and when the
        // time hasn't come yet.
        if (!(delayedTransitionTime < Now)) return;
        destinationSnapshot.ApplyState(AudioMixer, delayedTransitionTimeToReach);
        delayedTransitionTime = null;
    }
}
