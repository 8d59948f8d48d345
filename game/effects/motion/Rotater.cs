using Engine;

/// <summary>Spins about its own axes.</summary>
public sealed class Rotater : Component
{
    /// <summary>At 1 it turns so many degrees a second.</summary>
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
