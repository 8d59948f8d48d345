using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.InteropServices;
using Engine;

/// <summary>
/// Shows the subtitles of all playing audio clips, raises their timed events, and predicts the next beat. All music and voices of a scene
/// share one manager.
/// </summary>
public sealed partial class DialogueManager : Component
{
    /// <summary>
    /// If the playback position jumps back by less than this number of seconds, the audio source was only synchronized. A longer jump means
    /// that a looping clip has restarted.
    /// </summary>
    private const double Correction = 0.25;

    private static readonly Singleton<DialogueManager> Single = new(perScene: true, static manager => manager.Initialize());

    /// <summary>Seconds between two beats of the spiders' rhythm, which doesn't depend on music.</summary>
    public double spiderBeatDelay = 1.0;

    public bool debugEvents;

    private readonly Dictionary<short, SubtitledAudioSource> subtitledAudioSources = [];
    private readonly Dictionary<DialogueEvent, List<Action>> subscribers = [];
    private readonly Dictionary<string, Srt.EntryGroup> entries = new(StringComparer.Ordinal);
    private readonly List<SubtitlePlayer> subtitlePlayers = [];

    public static DialogueManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public static void EnsureExistence() => Single.Ensure();


    /// <summary>
    /// Registers an audio source by its identifier, which saves refer to. If two sources share one, only the first is registered.
    /// </summary>
    public static void Register(SubtitledAudioSource source)
    {
        // Saves never refer to sources without an identifier of their own.
        if (source.Identifier == (short)QuenbyCore.Identifiable.Identifier.Ignore) return;
        var manager = Instance;
        if (manager.subtitledAudioSources.TryAdd(source.Identifier, source)) return;
        var first = manager.subtitledAudioSources[source.Identifier];
        if (!ReferenceEquals(first, source))
            manager.Error("Audio sources {0} and {1} are attempting to register with the same id ({2}).", first.Name, source.Name,
                source.Identifier);
    }

    /// <summary>Starts the subtitles and timed events of the source's clip from the beginning.</summary>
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
        // Also removes this source's lines from the screen.
        manager.StopShowing(source);
    }

    /// <summary>Called when an audio source continues at another position. The timed events in between are skipped.</summary>
    internal static void SkipTo(SubtitledAudioSource source, double time)
    {
        if (Single.Current is not { } manager) return;
        foreach (ref var player in CollectionsMarshal.AsSpan(manager.subtitlePlayers))
            if (ReferenceEquals(player.SubtitledAudioSource, source)) player = player with { LastTime = time };
    }


    /// <summary>
    /// Adds a handler that is called each time a playing clip reaches the event. If it is added twice, it is called twice.
    /// </summary>
    public void AddSubscriber(Action handler, DialogueEvent dialogueEvent)
    {
        if (!subscribers.TryGetValue(dialogueEvent, out var handlers)) subscribers.Add(dialogueEvent, handlers = []);
        handlers.Add(handler);
    }

    public static bool RemoveSubscriber(Action handler, DialogueEvent dialogueEvent) =>
        Single.Current is { } manager && manager.subscribers.TryGetValue(dialogueEvent, out var handlers) && handlers.Remove(handler);

    /// <summary>
    /// Returns the next time at which a playing clip reaches the event, or null if no clip contains the event in its remaining part. Times
    /// before <paramref name="leastTime"/> are ignored. All times are on the audio clock.
    /// </summary>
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

    /// <summary>Returns the next beat of the spiders' rhythm, which doesn't depend on music.</summary>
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

        // Saves store a file's index, so the order must not depend on the device's language.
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

    /// <summary>Raises the events since the last frame and collects the lines to display. Returns true if these have changed.</summary>
    private bool FollowPlayers()
    {
        var hasChanged = false;

        // A handler may stop a source or start another one during the loop.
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
            // The due subtitle lines are collected before the events are raised, because an event handler may start another clip on this
            // source, which removes the lines of the old clip.
            hasChanged |= NoteDue(player, time);
            var isCorrected = time < player.LastTime && player.LastTime - time < Math.Min(Correction, source.ClipLength * 0.5);

            // The mixer works ahead, so sounds can be heard for a moment after the game pauses. The events of this moment are raised when
            // it continues.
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
            // Skips entries after the end of the clip, because they only serve to predict the next beat.
            if (entry.From >= clipLength) continue;
            if ((last <= entry.From && time > entry.From) || (isNewRound && (entry.From < time || entry.From >= last))) InvokeEvents(entry);
        }
    }

    // Some audio sources continue to play while the game is paused. Their events during the pause are skipped and not raised later.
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

    // An error in one handler must not prevent the calls of the others.
    private static void Call(Action handler)
    {
        if (handler.Target is not EngineObject { IsDestroyed: true }) handler.CallEach();
    }
}
