using System.Collections.Generic;

public static partial class Srt
{
    /// <summary>A subtitle file. It is called like the clip that it belongs to.</summary>
    public sealed class EntryGroup(string name, IEnumerable<Entry> entries)
    {
        /// <summary>The file's place among all files, by which saves know it.</summary>
        public int Identifier { get; set; }

        public string Name { get; } = name;
        public List<Entry> Entries { get; } = [.. entries];
    }
}
