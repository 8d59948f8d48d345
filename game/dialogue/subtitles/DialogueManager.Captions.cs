using System;
using System.Collections.Generic;
using Engine;

// Closed captions: texts for sounds, for players who can't hear them. Spoken lines always take precedence.
public partial class DialogueManager
{
    /// <summary>Seconds for which a caption stays on the screen after its sound was last heard.</summary>
    private const float CaptionTime = 1.8f;

    /// <summary>The ID of the caption's text, by the name of the audio clip.</summary>
    private readonly Dictionary<string, string> captions = new(StringComparer.Ordinal);

    /// <summary>The captions of recent sounds and the times until which they are shown, latest first.</summary>
    private readonly List<(string Id, float Until)> heardCaptions = [];
    private readonly List<AudioSource> heard = [];

    /// <summary>Each line contains the name of an audio clip and the ID of its text.</summary>
    private void LoadCaptions()
    {
        foreach (var line in (Resources.Get<TextAsset>("Dialogue/Captions")?.Text ?? "").Split('\n'))
            if (line.Split(' ') is [var clip, var text]) captions[clip] = text;
    }

    /// <summary>Returns true if the captions to display have changed.</summary>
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
