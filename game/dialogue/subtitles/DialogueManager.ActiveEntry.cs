using System;
using System.Collections.Generic;
using Engine;

public partial class DialogueManager
{
    /// <summary>A subtitle entry to display now. The entries of more important audio sources are sorted first.</summary>
    internal readonly struct ActiveEntry(SubtitledAudioSource audioSource, List<Srt.Entry> entries, int index) : IComparable<ActiveEntry>,
        IEquatable<ActiveEntry>
    {
        public SubtitledAudioSource AudioSource { get; } = audioSource;
        public Srt.Entry Entry => entries[index];

        public int CompareTo(ActiveEntry other) => Compare(AudioSource, other.AudioSource);
        public bool Equals(ActiveEntry other) => ReferenceEquals(AudioSource, other.AudioSource) && Entry == other.Entry;
        public override bool Equals(object? other) => other is ActiveEntry entry && Equals(entry);
        public override int GetHashCode() => Entry.GetHashCode();

        public static int Compare(SubtitledAudioSource? a, SubtitledAudioSource? b)
        {
            if (ReferenceEquals(a, b)) return 0;
            if (!a.Exists()) return 1;
            return b.Exists() ? a.priority.CompareTo(b.priority) : -1;
        }
    }
}
