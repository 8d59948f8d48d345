namespace Engine;

/// <summary>How a voice sounds, as the main thread hands it over.</summary>
internal readonly record struct VoiceSettings(float Left, float Right, double Step, bool Loop, bool IgnoresPause, GroupLevel? Level,
    AudioFilter[]? Filters, MixedVoice? Leader = null);
