using System.Collections.Generic;
using System.Runtime.InteropServices;
using System.Text;
using Engine;

// The subtitle lines on the screen.
public partial class DialogueManager
{
    private readonly List<ActiveEntry> activeEntries = [];
    private readonly PushUpList<ActiveEntry> displayedEntries = new();
    private readonly StringBuilder subtitleBuilder = new();
    private SubtitleContainer? container;
    private LocalizationType subtitleType;
    private bool isLineFree;

    /// <summary>
    /// The part of the HUD that shows the subtitles, or null. Not stored, because the HUD is replaced when the input device changes.
    /// </summary>
    private static SubtitleContainer? Container => IngameUIManager.HasInstance ? IngameUIManager.Subtitles : null;

    private void WatchOptions()
    {
        var options = SaveManager.Configuration;
        options.SubtitlesDialogue.OnValueSaved += UpdateSubtitleType;
        options.SubtitlesSongs.OnValueSaved += UpdateSubtitleType;
        options.SubtitlesClosedCaptions.OnValueSaved += UpdateSubtitleType;
        LocalizationManager.OnLanguageChanged += RefreshLines;
        UpdateSubtitleType(true);
    }

    private void UpdateSubtitleType(bool saved)
    {
        var options = SaveManager.Configuration;
        subtitleType = (options.SubtitlesDialogue.Value ? LocalizationType.Text : 0)
            | (options.SubtitlesClosedCaptions.Value ? LocalizationType.ClosedCaption : 0)
            | (options.SubtitlesSongs.Value ? LocalizationType.Song : 0);
        RefreshLines();
    }

    private void ShowLines(bool hasChanged)
    {
        if (Container is var present && !ReferenceEquals(present, container))
        {
            container = present;
            displayedEntries.Clear();
            hasChanged = true;
        }

        if (!hasChanged && !isLineFree) return;
        isLineFree = false;
        UpdateActiveEntries();
        RefreshLines();
    }

    private bool NoteDue(in SubtitlePlayer player, double time)
    {
        var hasChanged = false;
        var entries = player.EntryGroup.Entries;
        for (var i = 0; i < entries.Count; i++)
        {
            if (!ShouldDisplayEntry(entries[i], player.SubtitledAudioSource, time)) continue;
            var due = new ActiveEntry(player.SubtitledAudioSource, entries, i);
            if (activeEntries.Contains(due)) continue;
            activeEntries.Add(due);
            hasChanged = true;
        }

        return hasChanged;
    }

    private static bool ShouldDisplayEntry(in ActiveEntry active) =>
        active.AudioSource.Exists() && ShouldDisplayEntry(active.Entry, active.AudioSource, active.AudioSource.CachedTime);

    // An entry can start near the end of a looping clip and end after the clip has restarted. Its end time is then earlier than its start
    // time.
    private static bool ShouldDisplayEntry(in Srt.Entry entry, SubtitledAudioSource source, double time) =>
        entry.Strings.Count > 0 && entry.To is { } to && source.IsPlaying
        && (entry.From <= to ? entry.From <= time && time < to : time >= entry.From || time < to);

    private void SortActiveEntries()
    {
        var sorted = CollectionsMarshal.AsSpan(activeEntries);
        for (var place = 0; place < sorted.Length; place++)
        {
            var first = place;
            for (var i = place + 1; i < sorted.Length; i++)
                if (sorted[i].CompareTo(sorted[first]) < 0) first = i;
            (sorted[place], sorted[first]) = (sorted[first], sorted[place]);
        }
    }

    private bool PurgeDisplayed()
    {
        var hasChanged = false;
        for (var line = 0; line < displayedEntries.BackingCount; line++)
        {
            if (displayedEntries[line] is not { } shown || ShouldDisplayEntry(shown)) continue;
            displayedEntries.RemoveAt(line);
            hasChanged = true;
        }

        return hasChanged;
    }

    /// <summary>Assigns the lines on the screen to the most important audio sources.</summary>
    private void UpdateActiveEntries()
    {
        var lines = container.Exists() ? container.Count : 0;
        for (var i = 0; i < activeEntries.Count; i++)
        {
            var active = activeEntries[i];
            if (!ShouldDisplayEntry(active))
            {
                activeEntries.RemoveAt(i--);
                continue;
            }

            if (displayedEntries.Contains(active)) continue;
            if (displayedEntries.Count >= lines)
            {
                var least = LeastImportantLine();
                if (least < 0 || active.CompareTo(displayedEntries[least]!.Value) >= 0) return;
                displayedEntries.RemoveAt(least);
            }

            displayedEntries.Add(active);
        }
    }

    private int LeastImportantLine()
    {
        var least = -1;
        for (var line = 0; line < displayedEntries.BackingCount; line++)
            if (displayedEntries[line] is { } shown && (least < 0 || shown.CompareTo(displayedEntries[least]!.Value) > 0)) least = line;
        return least;
    }

    private void StopShowing(SubtitledAudioSource source)
    {
        var wasShown = false;
        for (var i = activeEntries.Count - 1; i >= 0; i--)
            if (ReferenceEquals(activeEntries[i].AudioSource, source)) activeEntries.RemoveAt(i);
        for (var line = 0; line < displayedEntries.BackingCount; line++)
        {
            if (displayedEntries[line] is not { } shown || !ReferenceEquals(shown.AudioSource, source)) continue;
            displayedEntries.RemoveAt(line);
            wasShown = true;
        }

        if (!wasShown) return;
        isLineFree = true;
        RefreshLines();
    }

    private void RefreshLines()
    {
        if (!container.Exists()) return;
        var caption = 0;
        for (var line = 0; line < container.Count; line++)
        {
            container[line] = displayedEntries[line] is { } shown ? shown.Entry.GetText(subtitleBuilder, subtitleType)
                : caption < heardCaptions.Count ? LocalizationManager.Get(heardCaptions[caption++].Id) : null;
        }
    }
}
