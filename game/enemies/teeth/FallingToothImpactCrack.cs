/*
 * Shows a random crack at full opacity when it is allocated, waits timeToDespawn seconds, then
 * lowers the opacity frame by frame and returns itself to the pool at zero. OnCreated has to run
 * before Allocate, which needs the projector.
 */
using Engine;
using QuenbyCore.Utility;

/// <summary>A crack where a tooth has landed. It fades out after a while.</summary>
public sealed class FallingToothImpactCrack : Component, IPoolable
{
    private static readonly int Opacity = ShaderProperty.Of("_Opacity");

    public float timeToDespawn;

    /// <summary>Speed at which the crack fades out, per second.</summary>
    public float crackFadeSpeed;

    public Material[] impactCracks = [];

    private Projector projector = null!;
    /// <summary>
    /// Copies of impactCracks that belong to this instance, so fading it doesn't fade other cracks
    /// with the same material.
    /// </summary>
    private Material[] copies = [];
    private float spawnTime;
    private float crackOpacity;
    private bool isAllocated;

    public void Allocate()
    {
        isAllocated = true;
        spawnTime = Time.Now;
        if (copies.Length > 0) projector.Material = RandomUtility.GetRandom(copies);
        // The chosen copy can still have the opacity 0 from an earlier use.
        Show(1f);
    }

    public void Free() => isAllocated = false;

    protected override void OnCreated()
    {
        projector = Transform.Children[0].Get<Projector>()!;
        copies = System.Array.ConvertAll(impactCracks, static crack => new Material(crack));
    }

    protected override void OnFrame()
    {
        if (!isAllocated || Time.Now - spawnTime <= timeToDespawn) return;
        // With a crackFadeSpeed of 0.5 the fade takes 2 seconds, and the crack is freed on a later
        // frame than the one that reaches 0.
        if (crackOpacity <= 0f) PoolManager.Free(this);
        else Show(MathUtility.MoveTowards(crackOpacity, 0f, crackFadeSpeed * Time.Delta));
    }

    private void Show(float opacity)
    {
        crackOpacity = opacity;
        projector.Material?.SetFloat(Opacity, opacity);
    }
}
