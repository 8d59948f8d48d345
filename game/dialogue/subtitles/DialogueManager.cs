using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.InteropServices;
using Engine;

/// <summary>
/// Follows whatever is played with a subtitle file: tells the beats as they sound, answers when the next one comes, and shows
/// the lines that are heard. Music and voices of a scene share it.
/// </summary>
public sealed partial class DialogueManager : Component
{
    /// <summary>A step back that is shorter than this has put a source in step with others; a longer one begins a new round.</summary>
    private const double Correction = 0.25;

    private static readonly Singleton<DialogueManager> Single = new(perScene: true, static manager => manager.Initialize());

    /// <summary>The beat of those who wait for no music, in seconds.</summary>
    public double spiderBeatDelay = 1.0;

    /// <summary>Writes every event into the log.</summary>
    public bool debugEvents;

    private readonly Dictionary<short, SubtitledAudioSource> subtitledAudioSources = [];
    private readonly Dictionary<DialogueEvent, List<Action>> subscribers = [];
    private readonly Dictionary<string, Srt.EntryGroup> entries = new(StringComparer.Ordinal);
    private readonly List<SubtitlePlayer> subtitlePlayers = [];

    public static DialogueManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public static void EnsureExistence() => Single.Ensure();

    // Who is heard.

    /// <summary>Saves know sources by their identifiers; the first one keeps its own.</summary>
    public static void Register(SubtitledAudioSource source)
    {
        // Saves never name such a source, and many share its number.
        if (source.Identifier == (short)QuenbyCore.Identifiable.Identifier.Ignore) return;
        var manager = Instance;
        if (manager.subtitledAudioSources.TryAdd(source.Identifier, source)) return;
        var first = manager.subtitledAudioSources[source.Identifier];
        if (!ReferenceEquals(first, source))
            manager.Error("Audio sources {0} and {1} are attempting to register with the same id ({2}).", first.Name, source.Name,
                source.Identifier);
    }

    /// <summary>Follows the source's clip from its beginning.</summary>
    public static void PlaySubtitle(SubtitledAudioSource source)
    {
        var manager = Instance;
        if (source.ClipName is { } clip && manager.entries.TryGetValue(clip, out var file))
            manager.subtitlePlayers.Add(new SubtitlePlayer(source, file, 0.0));
    }

    public static void StopSubtitle(SubtitledAudioSource source)
    {
        if (Single.Current is not { } manager) return;
        var players = manager.subtitlePlayers;
        for (var i = players.Count - 1; i >= 0; i--)
            if (ReferenceEquals(players[i].SubtitledAudioSource, source)) players.RemoveAt(i);
        // Also of one that has fallen silent and is followed no more.
        manager.StopShowing(source);
    }

    /// <summary>The source goes on from another place: what lies between is not told.</summary>
    internal static void SkipTo(SubtitledAudioSource source, double time)
    {
        if (Single.Current is not { } manager) return;
        foreach (ref var player in CollectionsMarshal.AsSpan(manager.subtitlePlayers))
            if (ReferenceEquals(player.SubtitledAudioSource, source)) player = player with { LastTime = time };
    }

    // Beats.

    /// <summary>Calls the handler at each event, as it is heard. Whoever subscribes twice is called twice.</summary>
    public void AddSubscriber(Action handler, DialogueEvent dialogueEvent)
    {
        if (!subscribers.TryGetValue(dialogueEvent, out var handlers)) subscribers.Add(dialogueEvent, handlers = []);
        handlers.Add(handler);
    }

    public static bool RemoveSubscriber(Action handler, DialogueEvent dialogueEvent) =>
        Single.Current is { } manager && manager.subscribers.TryGetValue(dialogueEvent, out var handlers) && handlers.Remove(handler);

    /// <summary>When an event is heard next, not before a time; both on the audio clock. Nothing when no
    /// piece that plays has it ahead.</summary>
    public double? GetNextEventTime(DialogueEvent dialogueEvent, double leastTime)
    {
        double? next = null;
        foreach (ref readonly var player in CollectionsMarshal.AsSpan(subtitlePlayers))
        {
            if (!player.SubtitledAudioSource.Exists() || !player.SubtitledAudioSource.IsPlaying) continue;
            var time = player.SubtitledAudioSource.CachedTime;
            foreach (ref readonly var entry in CollectionsMarshal.AsSpan(player.EntryGroup.Entries))
            {
                if (entry.From < time || !entry.Contains(dialogueEvent)) continue;
                var due = player.SubtitledAudioSource.CachedAudioSource.TimeOf(entry.From);
                if (due >= leastTime && !(due >= next)) next = due;
            }
        }

        return next;
    }

    /// <summary>The next moment of a beat that goes on whatever is played.</summary>
    public double? GetNextSpiderBeat(double leastTime) =>
        Math.Ceiling(Math.Max(DeprecatedAudioManager.DspTime, leastTime) / spiderBeatDelay) * spiderBeatDelay;

    protected override void OnStart() => Single.Claim(this, "Dialogue Managers");

    protected override void OnFrame()
    {
        var hasChanged = FollowPlayers();
        hasChanged |= PurgeDisplayed();
        hasChanged |= FollowCaptions();
        ShowLines(hasChanged);
    }

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.SceneRoot);

        // Saves know a file by its place: it must be the same whatever language the device speaks.
        var files = Resources.GetTexts("Dialogue/Srt").DistinctBy(static file => file.Name)
            .OrderBy(static file => file.Name, StringComparer.InvariantCulture).ToArray();
        for (var i = 0; i < files.Length; i++)
        {
            if (Srt.Parser.ReadGroup(files[i].Name, files[i].Text) is { } group)
            {
                group.Identifier = i;
                entries[group.Name] = group;
            }
            else
            {
                this.Warning("[DialogueManager] Srt \"{0}\" could not be parsed.", files[i].Name);
            }
        }

        LoadCaptions();
        WatchOptions();
    }

    /// <summary>Tells what has been passed since the last frame, and notes down what is due for
    /// display; true when that has changed.</summary>
    private bool FollowPlayers()
    {
        var hasChanged = false;

        // Whoever hears a beat may stop a source or start another one.
        for (var i = 0; i < subtitlePlayers.Count; i++)
        {
            var player = subtitlePlayers[i];
            var source = player.SubtitledAudioSource;
            if (!source.Exists() || source.PlayState == QuenbyCore.PlayState.Stopped)
            {
                subtitlePlayers.RemoveAt(i--);
                hasChanged = true;
                continue;
            }

            var time = source.CachedTime;
            // A handler may make the source begin another clip, which takes the lines of this one away.
            hasChanged |= NoteDue(player, time);
            var isCorrected = time < player.LastTime && player.LastTime - time < Math.Min(Correction, source.ClipLength * 0.5);

            // What stops with the game rings on for a moment, since the mixer is ahead: that beat is told when the game goes on.
            if (!isCorrected && (!TimeManager.IsPaused || source.IgnoreListenerPause))
            {
                subtitlePlayers[i] = player with { LastTime = time };
                if (source.IsPlaying) TellPassed(player, time, source.ClipLength);
            }
        }

        if (hasChanged) SortActiveEntries();
        return hasChanged;
    }

    private void TellPassed(in SubtitlePlayer player, double time, float clipLength)
    {
        var last = player.LastTime;
        var isNewRound = last > time;
        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(player.EntryGroup.Entries))
        {
            // What is written down beyond the end only answers when the next one comes: it belongs to the new round.
            if (entry.From >= clipLength) continue;
            if ((last <= entry.From && time > entry.From) || (isNewRound && (entry.From < time || entry.From >= last))) InvokeEvents(entry);
        }
    }

    // Who plays on in a pause tells no beats, not even afterwards.
    private void InvokeEvents(in Srt.Entry entry)
    {
        if (TimeManager.IsPaused) return;
        for (var i = 0; i < entry.Events.Count; i++)
        {
            var dialogueEvent = entry.Events[i];
            if (debugEvents) Log.Debug(this, dialogueEvent);
            if (!subscribers.TryGetValue(dialogueEvent, out var handlers)) continue;
            for (var next = 0; next < handlers.Count; next++) Call(handlers[next]);
        }
    }

    // One that fails must not take the beat from the others.
    private static void Call(Action handler)
    {
        if (handler.Target is not EngineObject { IsDestroyed: true }) handler.CallEach();
    }
}
