namespace Engine;

/// <summary>The sound settings of a voice, as passed to the mixing thread.</summary>
internal readonly record struct VoiceSettings(float Left, float Right, double Step, bool Loop, bool IgnoresPause, GroupLevel? Level,
    AudioFilter[]? Filters, MixedVoice? Leader = null);
