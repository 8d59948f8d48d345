namespace Engine;

/// <summary>A contact as one side sees it; reused after the callback.</summary>
public sealed class Collision
{
}
