using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

// Which files were followed, and how far.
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
        // The sources are loaded first, and each player already follows its source from there: the saved places may belong to music
        // that has begun anew since.
        activeEntries.Clear();
        displayedEntries.Clear();
        for (int left = reader.ReadByte(); left > 0; left--)
        {
            var identifier = reader.ReadInt16();
            reader.ReadInt32();
            reader.ReadDouble();
            // A source on an inactive object registers when it is activated.
            if (!subtitledAudioSources.ContainsKey(identifier)
                && !Array.Exists(SceneObjectUtility.FindComponentsInScene<SubtitledAudioSource>(Scenes.Active),
                    source => source.Identifier == identifier))
                this.Error("Subtitled audiosource with ID: {0} was not found.", identifier);
        }

        RefreshLines();
    }
}
