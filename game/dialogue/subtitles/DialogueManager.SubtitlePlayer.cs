public partial class DialogueManager
{
    /// <summary>An audio source that is playing a clip with a subtitle file.</summary>
    /// <param name="LastTime">The playback position in the last frame, in seconds.</param>
    internal readonly record struct SubtitlePlayer(SubtitledAudioSource SubtitledAudioSource, Srt.EntryGroup EntryGroup, double LastTime);
}
