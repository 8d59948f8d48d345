/*
 * Moves a pooled tooth in a straight line from StartingPosition to FallingDestination within
 * TimeToLocation seconds, while a mark at the destination grows. Drop takes the tooth from the
 * pool and fills in these values. OnFrame then moves it and ends the fall in Land or, if it comes
 * close enough to the hero's head, in HitPlayer. Both raise the event and call Shatter, which
 * returns the tooth to the pool and spawns the effects. Instances are reused, so whatever belongs
 * to a single fall is set or cleared in Drop, Allocate and Free.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>A tooth that falls from the sky onto its growing shadow, hurts a hero who still stands there, and shatters.</summary>
public sealed class FallingTooth : Component, IPoolable
{
    private static readonly int Strength = ShaderProperty.Of("_Str");

    /// <summary>Distance from the hero's head at which the tooth hurts him.</summary>
    public float damageRadius;

    public SplinteringTooth? splinteringToothTemplate;
    public FallingToothImpactParticle? impactParticleTemplate;
    public FallingToothImpactCrack? impactCrackTemplate;

    /// <summary>The rotating mark at the landing position.</summary>
    public SceneObject? shadowProjector;
    public float shadowSize = 2f;
    public float shadowRotationSpeed = 90f;

    /// <summary>Replaces the mark on devices that don't support projected decals.</summary>
    public Transform? shadow;

    public ControlledAudioSource? fallingSounds;
    public ControlledAudioSource? groundHit;
    public ControlledAudioSource? playerHit;
    public CameraShake? hitGroundShake;

    private readonly SafeAction<FallingTooth> destinationReached = new();
    private Projector? projector;
    private Vector3 maxShadowScale;
    private float spawnTime;
    private bool isAllocated;
    /// <summary>
    /// Read from the configuration at each allocation. If true, shadow is the mark, otherwise
    /// shadowProjector. ShowMark relies on it to move the same object that Allocate made active.
    /// </summary>
    private bool showsNoProjector;

    /// <summary>Raised when the tooth has landed or has hit the hero.</summary>
    public event Action<FallingTooth> OnDestinationReached
    {
        add => destinationReached.Subscribe(value);
        remove => destinationReached.Unsubscribe(value);
    }

    public float TimeToLocation { get; set; }
    public int Damage { get; set; }
    public Vector3 StartingPosition { get; private set; }
    public Vector3 FallingDestination { get; private set; }

    /// <summary>The zone that dropped the tooth. Notified when the tooth returns to the pool, for whatever reason.</summary>
    internal FallingTeethZone? Zone { get; set; }

    /// <summary>Takes a tooth from the pool and lets it fall.</summary>
    public static FallingTooth? Drop(FallingTooth template, Vector3 place, float height, float seconds, int damage)
    {
        var start = place + Vector3.Up * height;
        if (PoolManager.Allocate(template, start) is not { } tooth) return null;
        (tooth.StartingPosition, tooth.FallingDestination, tooth.TimeToLocation, tooth.Damage) = (start, place, seconds, damage);
        // Shrinks the mark and puts it at the destination at once, so a reused tooth doesn't show
        // the size of its last fall until OnFrame runs.
        tooth.ShowMark(0f);
        return tooth;
    }

    public void Allocate()
    {
        fallingSounds.OrNull()?.Play();
        spawnTime = Time.Now;
        isAllocated = true;
        showsNoProjector = SaveManager.Configuration.NoProjectorMode;
        if (shadow.Exists()) shadow.Object.SetActive(showsNoProjector);
        if (shadowProjector.Exists()) shadowProjector.SetActive(!showsNoProjector);
    }

    public void Free()
    {
        // Subscriptions last for one fall. Otherwise, old listeners would be called again when
        // this instance is dropped the next time.
        destinationReached.Clear();
        Zone?.Forget(this);
        // A melody zone doesn't set a zone on its teeth, so an old value would still be notified
        // after such a reuse.
        Zone = null;
        isAllocated = false;
    }

    protected override void OnCreated()
    {
        projector = shadowProjector.OrNull()?.GetInChildren<Projector>(includeInactive: true);
        // Each tooth gets its own material, because ShowMark writes the strength into it and would
        // otherwise change every mark that shares it.
        if (projector is { Material: { } shared }) projector.Material = new Material(shared);
        // Must be read before ShowMark scales the shadow for the first time, because the full size
        // can't be recovered afterwards.
        if (shadow.Exists()) maxShadowScale = shadow.LocalScale;
    }

    protected override void OnStart()
    {
        PoolManager.PreAllocate(splinteringToothTemplate, 1);
        PoolManager.PreAllocate(impactParticleTemplate, 1);
        PoolManager.PreAllocate(impactCrackTemplate, 1);
    }

    protected override void OnFrame()
    {
        if (!isAllocated) return;
        // With a TimeToLocation of 2, t is 0.25 after half a second: the tooth has covered a
        // quarter of its way and the mark has half its size. A time of 0 or less gives 1, which
        // avoids the division and lands the tooth on its first frame.
        var t = TimeToLocation > 0f ? (Time.Now - spawnTime) / TimeToLocation : 1f;
        Transform.Position = Vector3.Lerp(StartingPosition, FallingDestination, Math.Clamp(t, 0f, 1f));
        ShowMark(Math.Clamp(2f * t, 0f, 1f));
        if (t >= 1f) Land();
        else if (PlayerManager.PlayerExists) HitPlayer();
    }

    /// <summary>Updates the mark at the landing position, which has its full size halfway through the fall.</summary>
    private void ShowMark(float share)
    {
        var mark = showsNoProjector ? shadow.OrNull() : shadowProjector.OrNull()?.Transform;
        if (mark is null) return;
        mark.Position = FallingDestination + Vector3.Up * (showsNoProjector ? 0.1f : 0f);
        mark.Rotation *= Quaternion.AngleAxis(shadowRotationSpeed * Time.Delta, showsNoProjector ? Vector3.Forward : Vector3.Up);
        if (showsNoProjector) mark.LocalScale = maxShadowScale * share;
        else if (projector.Exists())
        {
            // The lower bound keeps the size above zero when share is 0. With the default
            // shadowSize of 2, a share of 0.25 gives 0.5.
            projector.OrthographicSize = MathF.Max(share * shadowSize, 0.01f);
            projector.Material?.SetFloat(Strength, share);
        }
    }

    private void Land()
    {
        // Raised before Shatter, because freeing the tooth clears the subscribers.
        destinationReached.Invoke(this);
        if (CombatManager.InCombat)
        {
            groundHit.OrNull()?.Play();
            if (hitGroundShake is not null) CameraManager.CameraController?.SetCameraShake(hitGroundShake, this);
        }

        Shatter();
    }

    private void HitPlayer()
    {
        // Without a controller the height counts as 0, and the distance is measured from the
        // hero's position itself.
        var head = PlayerManager.Position + Vector3.Up * (PlayerManager.Controller?.Height ?? 0f);
        if ((head - Transform.Position).SqrLength > damageRadius * damageRadius) return;
        // Shatter spawns the pieces where the tooth is, so this makes them burst at the height of
        // the head.
        Transform.Position = Transform.Position with { y = head.y };
        PlayerManager.Health?.Hit(Damage);
        destinationReached.Invoke(this);
        playerHit.OrNull()?.Play();
        Shatter();
    }

    private void Shatter()
    {
        fallingSounds.OrNull()?.Stop();
        // Read before the tooth is freed, because from then on it belongs to the pool.
        var place = Transform.Position;
        PoolManager.Free(this);
        if (splinteringToothTemplate.Exists()) PoolManager.Allocate(splinteringToothTemplate, place)?.Splinter();
        if (!impactParticleTemplate.Exists()) return;
        PoolManager.Allocate(impactParticleTemplate, place)?.Play();
        if (impactCrackTemplate.Exists()) PoolManager.Allocate(impactCrackTemplate, FallingDestination);
    }
}
