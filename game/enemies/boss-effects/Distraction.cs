using Engine;

/// <summary>An object that rotates to attract attention.</summary>
public sealed class Distraction : Component
{
    private const float DegreesPerSecond = 50f;

    public float distractionRange;

    public bool Activated { get; set; } = true;

    protected override void OnFrame()
    {
        if (Activated) Transform.Rotation *= Quaternion.AngleAxis(DegreesPerSecond * Time.Delta, Vector3.Up);
    }
}
