using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// A pooled marker on the ground, for example where a bomb will land. Fades in, stays for its lifetime, fades out and returns to the pool.
/// </summary>
public sealed class ProjectorPoolable : Component, IPoolable
{
    public const string PROJECTOR_TEX_VARIABLE = "_ShadowTex";

    private static readonly int ShadowTexture = ShaderProperty.Of(PROJECTOR_TEX_VARIABLE);

    public Projector projector = null!;
    public Texture? texture;

    /// <summary>The tweens that fade the marker. The fade is complete when the slowest of them has finished.</summary>
    public TInterpolator[] interpolators = [];

    /// <summary>Rotation speed around the marker's own up axis in degrees per second.</summary>
    public float rotationSpeed;

    public bool freeSelfOnComplete = true;

    private readonly SafeAction onForwardReached = new();
    private readonly SafeAction onBackwardsReached = new();
    private int reachedForward;
    private int reachedBackwards;
    private float lifeTime;

    /// <summary>Whether the marker is returning to the pool. The tweens are reset then, and their events ignored.</summary>
    private bool isReturning;

    /// <summary>Raised when the marker has faded in completely.</summary>
    public event Action OnForwardReached
    {
        add => onForwardReached.Subscribe(value);
        remove => onForwardReached.Unsubscribe(value);
    }

    /// <summary>Raised when the marker has faded out completely.</summary>
    public event Action OnBackwardsReached
    {
        add => onBackwardsReached.Subscribe(value);
        remove => onBackwardsReached.Unsubscribe(value);
    }

    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    /// <param name="lifeTime">Seconds until the marker fades out; 0 keeps it until <see cref="Deactivate"/> is called.</param>
    public void Activate(float lifeTime)
    {
        SetTargets(1f);
        this.lifeTime = lifeTime;
    }

    public void Deactivate() => SetTargets(0f);

    public void SetAutoReverse(bool autoReverse)
    {
        foreach (var interpolator in interpolators) interpolator.autoReverseOnForwardCompletion = autoReverse;
    }

    public void SetFadeInTime(float seconds)
    {
        foreach (var interpolator in interpolators) interpolator.durationIn = seconds;
    }

    public void SetFadeOutTime(float seconds)
    {
        foreach (var interpolator in interpolators) interpolator.durationOut = seconds;
    }

    public void SetTexture(Texture? texture) => projector.Material?.SetTexture(ShadowTexture, texture);

    public void Allocate()
    {
        if (projector.Material is { } material) material.MainTexture = texture;
        SaveManager.OnPostLoad += HandlePostLoad;
    }

    public void Free()
    {
        isReturning = true;
        foreach (var interpolator in interpolators) interpolator.SetT(0f);
        isReturning = false;
        reachedForward = reachedBackwards = 0;
        lifeTime = 0f;
        SaveManager.OnPostLoad -= HandlePostLoad;
    }

    protected override void OnCreated()
    {
        projector.Material = projector.Material?.Copy();
        foreach (var interpolator in interpolators) interpolator.OnStateChanged += HandleStateChanged;
    }

    protected override void OnFrame()
    {
        if (rotationSpeed != 0f) Transform.Rotation *= Quaternion.AngleAxis(rotationSpeed * Time.Delta, Vector3.Up);
        if (lifeTime <= 0f) return;
        lifeTime -= Time.Delta;
        if (lifeTime <= 0f) Deactivate();
    }

    // Markers are removed after loading a save, because the danger that they announce no longer exists.
    private void HandlePostLoad() => PoolManager.Free(this);

    private void SetTargets(float target)
    {
        reachedForward = reachedBackwards = 0;
        foreach (var interpolator in interpolators) interpolator.SetTarget(target);
    }

    private void HandleStateChanged(TInterpolator interpolator, TInterpolatorState state)
    {
        if (isReturning) return;
        if (state == TInterpolatorState.ForwardReached) reachedForward++;
        else if (state == TInterpolatorState.BackwardsReached) reachedBackwards++;
        if (reachedForward == interpolators.Length)
        {
            reachedForward = 0;
            onForwardReached.Invoke();
        }
        else if (reachedBackwards == interpolators.Length)
        {
            reachedBackwards = 0;
            onBackwardsReached.Invoke();
            if (freeSelfOnComplete) PoolManager.Free(this);
        }
    }
}
