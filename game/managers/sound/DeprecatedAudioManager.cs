using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// The sound of a scene: which mood its mixer and music are in, and which sounds may be heard together. Whatever its name says, this is
/// the one that the game uses; levels and saves know it by that name.
/// </summary>
public sealed partial class DeprecatedAudioManager : ErrorLessStateBehaviour
{
    public AudioMixer? mixer;
    public PlayOnceAudioSource? playOnceTemplate;
    public AudioDefaultSnapshots? defaultSnapshotHolder;

    /// <summary>Whether sounds of the same priority leave each other in peace.</summary>
    public bool playSameClipPriorities;

    private const short SceneAudioManager = -120;

    private static readonly Singleton<DeprecatedAudioManager> Single =
        new(perScene: true, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<DeprecatedAudioManager>());

    private readonly PlayGate gate = new();
    private readonly Dictionary<short, ControlledAudioSource> audioSources = [];

    /// <summary>Missing only while its template is still loading.</summary>
    public static DeprecatedAudioManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    /// <summary>What is heard now, in seconds; the same for everyone in a frame.</summary>
    public static double DspTime => Sound.Clock;

    public override short Identifier
    {
        get => SceneAudioManager;
        set { }
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Sets a volume of the mixer by name, in decibels.</summary>
    public static void SetVolume(string parameter, float volume) => Instance?.mixer.OrNull()?.TrySetVolume(parameter, volume);

    // Who may be heard.

    /// <summary>Asked before a clip is played. During a scene change everything is heard.</summary>
    public static bool RegisterPlaying(PrioritizedAudioClip clip) =>
        SceneManager.IsChangingScene || Instance is not { } manager || manager.gate.Register(clip, manager.playSameClipPriorities);

    /// <summary>The clip has ended or been stopped.</summary>
    public static bool UnRegisterPlaying(PrioritizedAudioClip? clip)
    {
        if (clip is null) return SceneManager.IsChangingScene;
        Single.Current?.gate.UnRegister(clip);
        return true;
    }

    public static bool CanPlay(PrioritizedAudioClip clip) => SceneManager.IsChangingScene || Instance?.gate.CanPlay(clip) != false;

    /// <summary>Plays a copy of the source that rings to its end, whatever becomes of the source.</summary>
    public static PlayOnceAudioSource? PlayOnce(AudioSource source)
    {
        if (Instance is not { } manager) return null;
        var copy = PoolManager.Allocate(manager.playOnceTemplate.OrNull() ?? manager.MakePlayOnceTemplate(), source.Transform.Position);
        copy?.SetSettings(source);
        copy?.Play();
        return copy;
    }

    /// <summary>Every source says at its start that it is there: two of one identifier would be mixed up in saves.</summary>
    public static void Register(ControlledAudioSource source)
    {
        switch (source.Identifier)
        {
            case (short)QuenbyCore.Identifiable.Identifier.None or (short)QuenbyCore.Identifiable.Identifier.Error:
                source.Error("Attempted to register controlled audio source with id {0}", source.Identifier);
                break;
            // Those of the manager itself are registered with it.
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

    // What sounds now has no say in what a saved level sounded like.
    private void OnPreLoad()
    {
        gate.Clear();
        if (SceneManager.CurrentWay is not (Way.Death or Way.LoadCheckpoint)) return;

        // The pause holds sounds that were cut off: they would end only when the picture returns.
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

    // A manager without a template of its own still plays everything.
    private PlayOnceAudioSource MakePlayOnceTemplate()
    {
        var template = new SceneObject("PlayOnceAudioSource");
        template.Transform.SetParent(Transform);
        template.SetActive(false);
        template.Add<AudioSource>();
        return playOnceTemplate = template.Add<PlayOnceAudioSource>();
    }
}
