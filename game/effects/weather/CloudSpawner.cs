using Engine;

/// <summary>
/// Creates clouds that cross the sky. Every second cloud uses the first template, so that two consecutive clouds never look the same.
/// </summary>
public sealed class CloudSpawner : Component
{
    public float spawnInterval = 5f;

    /// <summary>New clouds appear between this point and <see cref="bottom"/>.</summary>
    public Transform top = null!;
    public Transform bottom = null!;

    public Transform[] cloudTemplates = [];
    public float cloudSize = 1f;
    public Transform? cloudParent;
    public float cloudSpeed = 1f;

    private float timer;
    private int lastTemplate;

    /// <summary>Returns the index of a template that differs from the last one, or 0 if there is only one.</summary>
    public int DifferentThanLastRandom(int last) =>
        last != 0 || cloudTemplates.Length < 2 ? 0 : SharedRandom.Range(1, cloudTemplates.Length);

    protected override void OnStart()
    {
        timer = spawnInterval - 1f;
        if (!cloudParent.Exists()) cloudParent = Transform;
    }

    protected override void OnPhysicsStep()
    {
        timer += Time.Delta;
        if (timer < spawnInterval || cloudTemplates.Length == 0) return;
        timer = 0f;
        lastTemplate = DifferentThanLastRandom(lastTemplate);
        var at = Vector3.Lerp(top.Position, bottom.Position, SharedRandom.Value) with { z = cloudParent!.Position.z +
            (2f * SharedRandom.Value - 1f) * 0.1f };
        var cloud = cloudTemplates[lastTemplate].Object.Copy(at, cloudTemplates[0].Rotation, cloudParent);
        cloud.Transform.LocalScale *= cloudSize;
        var sinking = -0.08f * SharedRandom.Range(1, 3) - 0.03f * SharedRandom.Value;
        cloud.Get<Cloud>()?.direction = new Vector3(-0.2f, sinking, 0f) * cloudSpeed;
    }
}
