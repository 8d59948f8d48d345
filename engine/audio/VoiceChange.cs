namespace Engine;

/// <summary>All changes to a voice within one game frame.</summary>
/// <param name="Frame">Output frame at which the voice starts or, for a seek, at which the command was given.</param>
internal readonly record struct VoiceChange(MixedVoice Voice, VoiceOrder Order, int Number, AudioClip? Clip, long Frame, double Position,
    VoiceSettings Settings);
