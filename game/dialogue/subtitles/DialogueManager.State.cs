using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

// Saves which clips with subtitles are playing, and their playback positions.
public partial class DialogueManager
{
    public void GetState(IWriter writer)
    {
        var count = Math.Min(subtitlePlayers.Count, byte.MaxValue);
        if (count < subtitlePlayers.Count)
            this.Error("{0} clips with subtitles are playing, but only the first {1} can be saved.", subtitlePlayers.Count, count);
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
        // The saved playback positions are skipped, because the audio sources have already loaded their own ones. The skipped ones may
        // belong to music that has restarted since the save.
        activeEntries.Clear();
        displayedEntries.Clear();
        for (int left = reader.ReadByte(); left > 0; left--)
        {
            var identifier = reader.ReadInt16();
            reader.ReadInt32();
            reader.ReadDouble();
            // It is only an error if the scene doesn't contain the audio source at all. A source on an inactive object isn't registered
            // yet.
            if (!subtitledAudioSources.ContainsKey(identifier)
                && !Array.Exists(SceneObjectUtility.FindComponentsInScene<SubtitledAudioSource>(Scenes.Active),
                    source => source.Identifier == identifier))
                this.Error("Subtitled audiosource with ID: {0} was not found.", identifier);
        }

        RefreshLines();
    }
}
