using Engine;

/// <summary>A trace of slime that disappears after a while.</summary>
public sealed class RatSmudge : Component
{
    public float stayTime = 8f;

    private float spawnTime;

    protected override void OnCreated() => spawnTime = Time.Now;

    protected override void OnFrame()
    {
        if (Time.Now - spawnTime > stayTime) Object.Destroy();
    }
}
