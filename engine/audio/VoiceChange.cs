namespace Engine;

/// <summary>All that changed on a voice in one frame of the game.</summary>
/// <param name="Frame">Of the output: when it is to start, or when it was heard at the position.</param>
internal readonly record struct VoiceChange(MixedVoice Voice, VoiceOrder Order, int Number, AudioClip? Clip, long Frame, double Position,
    VoiceSettings Settings);
