/*
 * Owns one ControlledAudioMixer for each entry of the mixer collection and passes static calls on
 * to the one that controls the snapshot's mixer. Initialize loads the collection and builds the
 * controllers; OnFrame then samples the audio clock and updates them. Saving and loading go
 * through the same array in the same order.
 */
using System;
using System.Text;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace QuenbyCore.LegacyManagers;

/// <summary>
/// Blends the project's mixers between their snapshots. Saved by its owner under its own identifier. Unused in Vimbrel, whose scenes use
/// DeprecatedAudioManager.
/// </summary>
public sealed class AudioManager : StateBehaviour
{
    public const string AUDIO_MIXER_INFO_COLLECTION_RESOURCES_PATH = "AudioManager/AudioMixers";

    private static readonly Singleton<AudioManager> Single = new(perScene: false, static manager => manager.Initialize());

    private ControlledAudioMixer[] controlledAudioMixers = [];
    private double frameDspTime;

    public static AudioManager Instance => Single.Ensure()!;

    /// <summary>The audio clock at the start of the frame, so that all mixers use the same time.</summary>
    public static double FrameDspTime => Instance.frameDspTime;

    public override short Identifier => (short)Identifiable.Identifier.AudioManager;
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;

    public static void EnsureExistence() => Single.Ensure();
    public static void TransitionTo(MixerSnapshot snapshot, float timeToReach) =>
        Instance.Find(snapshot)?.TransitionTo(snapshot, timeToReach);
    public static bool IsInSnapshot(MixerSnapshot snapshot) => Instance.Find(snapshot)?.IsInSnapshot(snapshot) ?? false;
    public static float GetTransitionProgressTowards(MixerSnapshot snapshot) =>
        Instance.Find(snapshot)?.GetTransitionProgressTowards(snapshot) ?? 0f;

    public override void SetState(IReader reader)
    {
        // The data holds no mixer names or count, so the collection must list the same mixers in
        // the same order as when GetState wrote it.
        foreach (var mixer in controlledAudioMixers) mixer.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        foreach (var mixer in controlledAudioMixers) mixer.GetState(writer);
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder;

    protected override void OnStart() => Single.Claim(this, "Audio Manager Managers");

    protected override void OnFrame()
    {
        // The clock is sampled before the updates, because each mixer compares its delayed
        // transition with FrameDspTime.
        frameDspTime = Sound.Clock;
        foreach (var mixer in controlledAudioMixers) mixer.Update();
    }

    private void Initialize()
    {
        // Gives FrameDspTime a usable value before the first OnFrame.
        frameDspTime = Sound.Clock;
        var collection = Resources.Get<AudioMixerInfoCollection>(AUDIO_MIXER_INFO_COLLECTION_RESOURCES_PATH);
        // Without a collection the array stays empty, and Find then logs an error for any
        // snapshot.
        controlledAudioMixers = Array.ConvertAll(collection?.audioMixers ?? [], static info => new ControlledAudioMixer(info));
        ManagerRoot.Add(Transform, ManagerEnvironmentType.Global);
    }

    private ControlledAudioMixer? Find(MixerSnapshot snapshot)
    {
        var found = Array.Find(controlledAudioMixers, controlled => ReferenceEquals(controlled.AudioMixer, snapshot.mixer));
        if (found is null) EngineLog.Error($"Could not find controlled audio mixer for {snapshot.Name}");
        return found;
    }
}
