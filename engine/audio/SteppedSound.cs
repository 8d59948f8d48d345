namespace Engine;

/// <summary>Sound for tests: frames are mixed when asked for, and returned.</summary>
public sealed class SteppedSound : ISoundOutput
{
}
