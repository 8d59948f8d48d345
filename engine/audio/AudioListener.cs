namespace Engine;

/// <summary>The ears of the game. There is one; without any, sounds are heard from the world's origin.</summary>
public sealed class AudioListener : Component
{
}
