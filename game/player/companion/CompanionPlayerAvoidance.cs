using Engine;
using QuenbyCore.Utility;

/// <summary>Raises the companion above the hero's head when he comes close, and lowers it again.</summary>
public sealed class CompanionPlayerAvoidance : Component
{
    public Transform avoiderTransform = null!;
    public float heightOffset = 1.3f;
    public ExtendedCurve interpolation = new();
    public float radius = 1f;
    public float dropSpeed = 8f;
    public float dropSmoothing = 0.6f;

    private float offset;
    private float velocity;

    protected override void OnPhysicsStep()
    {
        var distance = VectorUtility.DistanceXZ(Transform.Position, PlayerManager.Position);
        var goal = distance <= radius ? interpolation.Get(0f, heightOffset, radius > 0f ? 1f - distance / radius : 0f) : 0f;
        if (goal >= offset) (velocity, offset) = (goal - offset, goal);
        else offset = MathUtility.SmoothDamp(offset, goal, ref velocity, dropSmoothing, dropSpeed, Time.Delta);
        avoiderTransform.LocalPosition = avoiderTransform.LocalPosition with { y = offset };
    }
}
