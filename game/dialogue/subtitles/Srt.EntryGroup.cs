using System.Collections.Generic;

public static partial class Srt
{
    /// <summary>A subtitle file. It has the same name as its audio clip.</summary>
    public sealed class EntryGroup(string name, IEnumerable<Entry> entries)
    {
        /// <summary>The file's index among all files; saves refer to it.</summary>
        public int Identifier { get; set; }

        public string Name { get; } = name;
        public List<Entry> Entries { get; } = [.. entries];
    }
}
