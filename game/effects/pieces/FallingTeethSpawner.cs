using Engine;

/// <summary>Drops a tumbling tooth at even times.</summary>
public sealed class FallingTeethSpawner : Component
{
    /// <summary>Radians a second about each axis, at most.</summary>
    private const float MostTumbling = 10f;

    public RigidBody toothTemplate = null!;

    /// <summary>Seconds from tooth to tooth, and before the first besides.</summary>
    public float frequency = 1f;
    public float offset;

    public float fallSpeed = 5f;

    private float timer;

    protected override void OnStart() => timer = -offset;

    protected override void OnFrame()
    {
        timer += Time.Delta;
        if (timer < frequency) return;
        timer -= frequency;
        var turn = Quaternion.LookRotation(SharedRandom.OnUnitSphere) * Quaternion.Euler(0f, 0f, 360f * SharedRandom.Value);
        var tooth = toothTemplate.Object.Copy(Transform.Position, turn).Get<RigidBody>()!;
        tooth.Velocity = Vector3.Down * fallSpeed;
        tooth.AddRelativeTorque(new Vector3(SharedRandom.Value, SharedRandom.Value, SharedRandom.Value) * MostTumbling);
    }
}
