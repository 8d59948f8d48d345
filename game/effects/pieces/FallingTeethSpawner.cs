using Engine;

/// <summary>Drops a rotating tooth at regular intervals.</summary>
public sealed class FallingTeethSpawner : Component
{
    /// <summary>Maximum torque around each axis that makes a tooth rotate.</summary>
    private const float MostTumbling = 10f;

    public RigidBody toothTemplate = null!;

    /// <summary>Seconds between two teeth. The first tooth is delayed by another <see cref="offset"/> seconds.</summary>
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
