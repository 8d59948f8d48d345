using System.Collections.Generic;
using Engine;

/// <summary>Follows the subtitles and beats of whatever is played with them.</summary>
public sealed class DialogueManager : Component
{
    private static readonly Singleton<DialogueManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly Dictionary<short, SubtitledAudioSource> subtitledAudioSources = [];
    private readonly List<SubtitledAudioSource> subtitlePlayers = [];

    public static DialogueManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    /// <summary>The sources whose clips are followed.</summary>
    internal IReadOnlyList<SubtitledAudioSource> SubtitlePlayers => subtitlePlayers;

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Saves know sources by their identifiers; the first one keeps its own.</summary>
    public static void Register(SubtitledAudioSource source) => Instance.subtitledAudioSources.TryAdd(source.Identifier, source);

    /// <summary>Follows the source's clip from its beginning.</summary>
    public static void PlaySubtitle(SubtitledAudioSource source) => Instance.subtitlePlayers.Add(source);

    public static void StopSubtitle(SubtitledAudioSource source)
    {
        if (Single.Current is not { } manager) return;
        while (manager.subtitlePlayers.Remove(source))
        {
        }
    }

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        this.Warning("Multiple Dialogue Managers in scene.");
        Destroy();
    }

    protected override void OnFrame() => subtitlePlayers.RemoveAll(static source => !source.Exists() || source.PlayState == QuenbyCore.PlayState.Stopped);

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);
}
