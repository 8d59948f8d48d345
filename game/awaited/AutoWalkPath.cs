using Engine;

public sealed class AutoWalkPath : Component
{
    public Transform[] Path => [];
}
