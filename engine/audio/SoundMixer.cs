using System;

namespace Engine;

/// <summary>Mixes all sources into stereo. Lives on the thread of its output; the main thread only hands over and reads copies.</summary>
internal sealed class SoundMixer
{
}
