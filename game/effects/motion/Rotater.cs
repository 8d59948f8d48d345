using Engine;

/// <summary>Rotates an object continuously around its own axes.</summary>
public sealed class Rotater : Component
{
    /// <summary>Degrees per second at a speed of 1.</summary>
    private const float Pace = 50f;

    public Vector3 rotate = Vector3.Forward;
    public AnimatorUpdateMode timeMode;

    protected override void OnFrame()
    {
        var passed = timeMode switch
        {
            AnimatorUpdateMode.Physics => Time.PhysicsStep,
            AnimatorUpdateMode.Unscaled => Time.UnscaledDelta,
            _ => Time.Delta,
        };
        Transform.LocalRotation *= Quaternion.Euler(rotate * (passed * Pace));
    }
}
