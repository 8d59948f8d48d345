namespace Engine;

internal readonly record struct VoiceSettings(float Left, float Right, double Step, bool Loop, bool IgnoresPause, GroupLevel? Level,
    AudioFilter[]? Filters, MixedVoice? Leader = null);
