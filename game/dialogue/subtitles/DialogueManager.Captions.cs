using System;
using System.Collections.Generic;
using Engine;

// Sounds that are read by whoever can't hear them. What somebody says always comes first.
public partial class DialogueManager
{
    /// <summary>So long it stands there, however short the sound is.</summary>
    private const float CaptionTime = 1.8f;

    /// <summary>The text for each clip that has one.</summary>
    private readonly Dictionary<string, string> captions = new(StringComparer.Ordinal);

    /// <summary>What was heard last, and until when it is read; the latest first.</summary>
    private readonly List<(string Id, float Until)> heardCaptions = [];
    private readonly List<AudioSource> heard = [];

    /// <summary>Reads the list, which names a clip and its text in each line.</summary>
    private void LoadCaptions()
    {
        foreach (var line in (Resources.Get<TextAsset>("Dialogue/Captions")?.Text ?? "").Split('\n'))
            if (line.Split(' ') is [var clip, var text]) captions[clip] = text;
    }

    /// <summary>Notes down what can be heard; true when other captions are due than before.</summary>
    private bool FollowCaptions()
    {
        var isWanted = (subtitleType & LocalizationType.ClosedCaption) != 0;
        var hasChanged = heardCaptions.Count > 0
            && heardCaptions.RemoveAll(isWanted ? static caption => caption.Until <= Time.Now : static _ => true) > 0;
        if (!isWanted || TimeManager.IsPaused) return hasChanged;
        heard.Clear();
        Sound.FindHeard(heard);
        foreach (var source in heard)
        {
            if (source.Clip is not { } clip || !captions.TryGetValue(clip.Name, out var id)) continue;
            var place = 0;
            while (place < heardCaptions.Count && heardCaptions[place].Id != id) place++;
            if (place == heardCaptions.Count)
            {
                heardCaptions.Insert(place = 0, default);
                hasChanged = true;
            }

            heardCaptions[place] = (id, Time.Now + CaptionTime);
        }

        return hasChanged;
    }
}
