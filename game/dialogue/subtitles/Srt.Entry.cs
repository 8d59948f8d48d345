using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;

/// <summary>Reads and represents subtitle files, which contain the timed events and the lines of an audio clip.</summary>
public static partial class Srt
{
    /// <summary>A moment in an audio clip, with the events that occur and the lines that are shown from then on.</summary>
    public readonly struct Entry : IEquatable<Entry>
    {
        private readonly List<DialogueEvent> eventsList;

        // The events again, as one bit each. This speeds up the search for the next beat, which checks every entry of a clip.
        private readonly ulong eventBits;

        public Entry(int index, float from, float? to, IEnumerable<string> strings, IEnumerable<DialogueEvent> events)
        {
            (Index, From, To) = (index, from, to);
            Strings = new List<string>(strings);
            eventsList = [.. events];
            foreach (var dialogueEvent in eventsList) eventBits |= 1ul << (int)dialogueEvent;
        }

        public int Index { get; }

        /// <summary>Time at which the lines appear, in seconds from the beginning of the clip.</summary>
        public float From { get; }

        /// <summary>Time in seconds at which the lines disappear. Without it, they are never shown.</summary>
        public float? To { get; }

        /// <summary>The IDs of the texts to show.</summary>
        public IReadOnlyList<string> Strings { get; }

        public IReadOnlyList<DialogueEvent> Events => eventsList;

        public bool Contains(DialogueEvent dialogueEvent) => (eventBits & (1ul << (int)dialogueEvent)) != 0;

        /// <summary>Returns the text in the player's language, but only for the given types of subtitles.</summary>
        public string GetText(StringBuilder builder, LocalizationType subtitleMask)
        {
            builder.Clear();
            foreach (var id in Strings)
            {
                if ((KindOf(id) & subtitleMask) == 0) continue;
                if (builder.Length > 0) builder.Append('\n');
                builder.Append(LocalizationManager.Get(id));
            }

            return builder.ToString();
        }

        /// <summary>Returns the entry in the format of a subtitle file.</summary>
        public string ToSRTEntry()
        {
            var body = new StringBuilder();
            foreach (var dialogueEvent in eventsList) body.Append(CultureInfo.InvariantCulture, $"[{dialogueEvent}]\n");
            foreach (var id in Strings)
                if (id.Length > 0) body.Append(id).Append('\n');
            var end = To is { } to ? $" --> {ToSRTTime(to)}" : "";
            return string.Create(CultureInfo.InvariantCulture, $"{Index}\r\n{ToSRTTime(From)}{end}\r\n{body}\r\n");
        }

        public bool Equals(Entry other) => Index == other.Index && ReferenceEquals(Strings, other.Strings);
        public override bool Equals(object? other) => other is Entry entry && Equals(entry);
        public override int GetHashCode() => Index;
        public static bool operator ==(Entry a, Entry b) => a.Equals(b);
        public static bool operator !=(Entry a, Entry b) => !a.Equals(b);

        private static LocalizationType KindOf(string id)
        {
            var category = LocalizationManager.GetCategory(id);
            if (category.StartsWith("Songs", StringComparison.InvariantCultureIgnoreCase)) return LocalizationType.Song;
            return category.StartsWith("ClosedCaptions", StringComparison.InvariantCultureIgnoreCase)
                ? LocalizationType.ClosedCaption : LocalizationType.Text;
        }

        private static string ToSRTTime(float seconds)
        {
            var time = (long)Math.Round(seconds * 1000.0);
            return string.Create(CultureInfo.InvariantCulture,
                $"{time / 3600000:00}:{time / 60000 % 60:00}:{time / 1000 % 60:00},{time % 1000:000}");
        }
    }
}
