/*
 * OnStart draws the speed and the axis once, and OnFrame turns the object by the speed times the
 * frame's duration, so that the pace doesn't depend on the frame rate.
 */
using Engine;

/// <summary>Rotates its object at a constant, random speed in a random direction.</summary>
public sealed class RandomRotationOverTime : Component
{
    public Space _space;
    public Axis axis = Axis.YAxis;
    public bool randomRotationDirection;
    public bool randomRotationAxis;

    /// <summary>Minimum speed in degrees per second.</summary>
    public float minRotationSpeed;
    public float maxRotationSpeed = 1f;

    private float _rotationSpeed;
    private Vector3 _axis;

    protected override void OnStart()
    {
        _rotationSpeed = SharedRandom.Range(minRotationSpeed, maxRotationSpeed);
        if (randomRotationDirection && RandomUtility.Outcome(0.5f)) _rotationSpeed = -_rotationSpeed;
        _axis = randomRotationAxis
            ? new Vector3(SharedRandom.Range(-1f, 1f), SharedRandom.Range(-1f, 1f), SharedRandom.Range(-1f, 1f)).Normalized
            : axis.ToVector();
    }

    protected override void OnFrame()
    {
        var turn = Quaternion.AngleAxis(_rotationSpeed * Time.Delta, _axis);
        // The order decides the axes: with the turn on the right, the object rotates around its
        // own axis, with the turn on the left around that of the world.
        Transform.Rotation = _space == Space.Self ? Transform.Rotation * turn : turn * Transform.Rotation;
    }
}
