using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// Controls a scene's mood, and which sounds can play at the same time. Despite its name, the game uses this class; levels and saves refer
/// to it by this name.
/// </summary>
public sealed partial class DeprecatedAudioManager : ErrorLessStateBehaviour
{
    public AudioMixer? mixer;
    public PlayOnceAudioSource? playOnceTemplate;
    public AudioDefaultSnapshots? defaultSnapshotHolder;

    /// <summary>Whether sounds of the same priority can play at the same time.</summary>
    public bool playSameClipPriorities;

    private const short SceneAudioManager = -120;

    private static readonly Singleton<DeprecatedAudioManager> Single =
        new(perScene: true, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<DeprecatedAudioManager>());

    private readonly PlayGate gate = new();

    /// <summary>The clips that have been started in the current frame.</summary>
    private readonly List<AudioClip> startedClips = [];
    private int startFrame;

    private readonly Dictionary<short, ControlledAudioSource> audioSources = [];

    /// <summary>Null while the manager's template is loading.</summary>
    public static DeprecatedAudioManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    /// <summary>The time of the audio clock in seconds. Constant within a frame.</summary>
    public static double DspTime => Sound.Clock;

    public override short Identifier
    {
        get => SceneAudioManager;
        set { }
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Sets a volume parameter of the mixer, in decibels.</summary>
    public static void SetVolume(string parameter, float volume) => Instance?.mixer.OrNull()?.TrySetVolume(parameter, volume);

    // The following methods determine by priority which sounds can play at the same time.

    /// <summary>Called before a clip is played. Returns whether it may play, which is always the case during a scene change.</summary>
    public static bool RegisterPlaying(PrioritizedAudioClip clip)
    {
        if (SceneManager.IsChangingScene || Instance is not { } manager) return true;
        if (!manager.gate.Register(clip, manager.playSameClipPriorities)) return false;
        manager.RememberStart(clip.clip);
        return true;
    }

    /// <summary>Whether a source has started this clip in the current frame.</summary>
    public static bool HasJustStarted(AudioClip? clip) =>
        clip is not null && Single.Current is { } manager && manager.startFrame == Time.FrameCount && manager.startedClips.Contains(clip);

    /// <summary>
    /// Called when a clip has ended or was stopped. Always returns true for a clip. For null, returns whether the scene is changing.
    /// </summary>
    public static bool UnRegisterPlaying(PrioritizedAudioClip? clip)
    {
        if (clip is null) return SceneManager.IsChangingScene;
        Single.Current?.gate.UnRegister(clip);
        return true;
    }

    public static bool CanPlay(PrioritizedAudioClip clip) => SceneManager.IsChangingScene || Instance?.gate.CanPlay(clip) != false;

    /// <summary>Plays a copy of the source to its end, even if the source is stopped or destroyed.</summary>
    public static PlayOnceAudioSource? PlayOnce(AudioSource source)
    {
        if (Instance is not { } manager) return null;
        var copy = PoolManager.Allocate(manager.playOnceTemplate.OrNull() ?? manager.MakePlayOnceTemplate(), source.Transform.Position);
        copy?.SetSettings(source);
        copy?.Play();
        return copy;
    }

    /// <summary>Called by each audio source at its start. Reports duplicate identifiers, which would be mixed up in saves.</summary>
    public static void Register(ControlledAudioSource source)
    {
        switch (source.Identifier)
        {
            case (short)QuenbyCore.Identifiable.Identifier.None or (short)QuenbyCore.Identifiable.Identifier.Error:
                source.Error("Attempted to register controlled audio source with id {0}", source.Identifier);
                break;
            // The manager's own sources are registered during its initialization.
            case (short)QuenbyCore.Identifiable.Identifier.Ignore or -123 or -124 or -126:
                break;
            default:
                Instance?.RegisterInternal(source);
                break;
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        Single.Claim(this, "Audio Managers");
    }

    protected override void OnFrame() => FadeLastMusic();

    private void RememberStart(AudioClip? clip)
    {
        if (startFrame != Time.FrameCount) startedClips.Clear();
        startFrame = Time.FrameCount;
        if (clip is not null) startedClips.Add(clip);
    }

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.SceneRoot);
        if (SceneManager.IsLevelInGameWorld()) CombatManager.CombatChanged += OnCombatChanged;
        SaveManager.OnPreLoad += OnPreLoad;
        AddDefaultSnapshots();
        var own = new List<ControlledAudioSource>();
        Object.GetAllInChildren(own, includeInactive: true);
        foreach (var source in own) RegisterInternal(source);
        if (TimeManager.IsPaused) TimeManager.PauseStateChanged += OnPauseStateChanged;
        else UpdateAudioMixer();
    }

    private void OnCombatChanged(CombatChangedEventArgs change) => UpdateAudioMixer();

    // Clips that are playing now must not affect which clips can play in the loaded level.
    private void OnPreLoad()
    {
        gate.Clear();
        if (SceneManager.CurrentWay is not (Way.Death or Way.LoadCheckpoint)) return;

        // Stops the sounds that were interrupted when the game was paused. Otherwise they would continue when the screen fades in again.
        var held = new List<AudioSource>();
        Sound.FindHeard(held);
        foreach (var source in held)
            if (!source.Loop && !source.IgnoreListenerPause) source.Stop();
    }

    private void OnPauseStateChanged(bool isPaused)
    {
        if (isPaused) return;
        TimeManager.PauseStateChanged -= OnPauseStateChanged;
        UpdateAudioMixer();
    }

    private void RegisterInternal(ControlledAudioSource source)
    {
        var identifier = source.Identifier;
        var holder = audioSources.GetValueOrDefault(identifier).OrNull();
        if (identifier < 0 || holder is null || ReferenceEquals(holder, source)) audioSources[identifier] = source;
        else source.Error("Attempted to register controlled audio source with already used id {0} (used by {1})", identifier, holder.Name);
    }

    // Creates a default template for the sources that play a sound once, because a manager may have no template of its own.
    private PlayOnceAudioSource MakePlayOnceTemplate()
    {
        var template = new SceneObject("PlayOnceAudioSource");
        template.Transform.SetParent(Transform);
        template.SetActive(false);
        template.Add<AudioSource>();
        return playOnceTemplate = template.Add<PlayOnceAudioSource>();
    }
}
