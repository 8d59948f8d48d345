using Engine;

/// <summary>A drifting cloud that disappears after its lifetime, as soon as it isn't visible.</summary>
public sealed class Cloud : Component
{
    /// <summary>Additional lifetime in seconds if the cloud is still visible.</summary>
    private const float Reprieve = 10f;

    public float life = 5f;
    public float speed = 1f;
    public Vector3 direction;

    private Renderer? shown;
    private float timer;

    protected override void OnStart() => shown = GetInChildren<Renderer>(includeInactive: true);

    protected override void OnAfterFrame()
    {
        timer += Time.Delta;
        if (timer >= life)
        {
            if (shown is { IsDestroyed: false, IsVisible: true }) timer -= Reprieve;
            else Object.Destroy();
        }

        Transform.LocalPosition += direction * (Time.Delta * speed);
    }
}
