using System;
using Engine;
using QuenbyCore.State;

// Which files were followed, and how far: a loaded level goes on without telling old beats again.
public partial class DialogueManager
{
    public void GetState(IWriter writer)
    {
        var count = Math.Min(subtitlePlayers.Count, byte.MaxValue);
        if (count < subtitlePlayers.Count)
            this.Error("{0} clips with subtitles are played, and a save holds {1}: the latest are left out.", subtitlePlayers.Count, count);
        writer.Write((byte)count);
        for (var i = 0; i < count; i++)
        {
            var player = subtitlePlayers[i];
            writer.Write(player.SubtitledAudioSource.Identifier);
            writer.Write(player.EntryGroup.Identifier);
            writer.Write(player.LastTime);
        }
    }

    public void SetState(IReader reader)
    {
        // The sources have been loaded before. Music may play that was silent when the save was made: its beats count, too.
        var playing = subtitlePlayers.FindAll(static player => player.SubtitledAudioSource.Exists() && player.SubtitledAudioSource.IsPlaying);
        subtitlePlayers.Clear();
        activeEntries.Clear();
        displayedEntries.Clear();
        int count = reader.ReadByte();
        for (var i = 0; i < count; i++)
        {
            var identifier = reader.ReadInt16();
            var file = reader.ReadInt32();
            var lastTime = reader.ReadDouble();
            if (!subtitledAudioSources.TryGetValue(identifier, out var source))
                this.Error("Subtitled audiosource with ID: {0} was not found.", identifier);
            else if ((uint)file < (uint)entryGroups.Length && entryGroups[file] is { } group)
                subtitlePlayers.Add(new SubtitlePlayer(source, group, lastTime, IsLoaded: true));
        }

        foreach (var player in playing)
            if (!subtitlePlayers.Exists(loaded => ReferenceEquals(loaded.SubtitledAudioSource, player.SubtitledAudioSource)))
                subtitlePlayers.Add(player);
        RefreshLines();
    }
}
