using Engine;

/// <summary>A circular area in which a character stays.</summary>
public sealed class HomeArea : Component
{
    public float radius;

    public Vector3 GetRandomPoint()
    {
        var offset = SharedRandom.InsideUnitCircle * radius;
        return Transform.Position + new Vector3(offset.x, 0f, offset.y);
    }
}
