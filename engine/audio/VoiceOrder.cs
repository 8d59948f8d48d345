using System;

namespace Engine;

/// <summary>What a voice is told to do, beside having new volumes.</summary>
[Flags]
internal enum VoiceOrder
{
    None = 0,
    Stop = 1,
    Start = 2,
    Seek = 4,
}
