using System;

namespace Engine;

/// <summary>A command to a voice: stop, start or seek. Without a command, only the voice's settings change.</summary>
[Flags]
internal enum VoiceOrder
{
    None = 0,
    Stop = 1,
    Start = 2,
    Seek = 4,
}
