public partial class DialogueManager
{
    /// <summary>A source that plays a clip with a subtitle file.</summary>
    /// <param name="LastTime">Where the clip was in the last frame, in seconds.</param>
    internal readonly record struct SubtitlePlayer(SubtitledAudioSource SubtitledAudioSource, Srt.EntryGroup EntryGroup, double LastTime);
}
