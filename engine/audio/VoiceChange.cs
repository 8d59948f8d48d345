namespace Engine;

/// <summary>All that changed on a voice in one frame of the game.</summary>
internal readonly record struct VoiceChange(MixedVoice Voice, VoiceOrder Order, int Number, AudioClip? Clip, long StartFrame, double Position, VoiceSettings Settings);
