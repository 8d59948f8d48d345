using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// A puddle of slime that spreads, stays for a while and fades out. Where it is wet, it hurts and slows the hero. It also damages other
/// objects in its area.
/// </summary>
public sealed partial class Splat : Component, IPoolable
{
    public const string FADE_IN_PROPERTY_NAME = "_Step";
    public const string FADE_OUT_PROPERTY_NAME = "_Opacity";

    private static readonly int Step = ShaderProperty.Of(FADE_IN_PROPERTY_NAME);
    private static readonly int Opacity = ShaderProperty.Of(FADE_OUT_PROPERTY_NAME);

    /// <summary>Seconds from the activation until the puddle fades out.</summary>
    public float duration;

    public Interpolation fadeInInterpolation = Interpolation.Linear;
    public float fadeInDuration;
    public Interpolation fadeOutInterpolation = Interpolation.Linear;
    public float fadeOutDuration;

    private Projector cachedProjector = null!;
    private Material? material;
    private Texture2D? texture;
    private Interpolation fadeInterpolation;
    private int fadeProperty = Step;
    private float fadeSpeed;
    private float fadeInStart;
    private float fadeOutStart;
    private float t;
    private float targetT;
    private bool isFading;
    private bool isAllocated;

    public void Allocate()
    {
        Initialize();
        PoolManager.OnDeallocationRequest += HandleDeallocationRequest;
        isAllocated = true;
    }

    public void Free()
    {
        PoolManager.OnDeallocationRequest -= HandleDeallocationRequest;
        Show(0f, 1f);
        isAllocated = false;
    }

    /// <summary>Makes the puddle spread at its current position.</summary>
    public void Activate()
    {
        t = 0f;
        Show(0f, 1f);
        fadeInStart = Time.Now;
        fadeOutStart = Time.Now + duration;
        nextTick = Time.Now + firstDamageDelay;
    }

    protected override void OnCreated()
    {
        cachedProjector = GetInChildren<Projector>(includeInactive: true) ?? Object.Add<Projector>();
        if (cachedProjector.Material is { } shared)
        {
            cachedProjector.Material = material = new Material(shared);
            texture = material.MainTexture as Texture2D;
        }

        // Without a readable texture, wet and dry parts can't be distinguished, so the puddle is harmless.
        if (texture is not { IsReadable: true })
        {
            texture = null;
            this.Warning("The slime puddle is harmless, because its material has no texture whose pixels can be read.");
        }

        SaveManager.OnPreLoad += HandleLoad;
        Initialize();
    }

    protected override void OnFrame()
    {
        if (!isAllocated) return;
        HandleFade();
        if (!isAllocated) return;
        HandleKnockBack();
        HandleDamage();
    }

    protected override void OnDestroyed()
    {
        SaveManager.OnPreLoad -= HandleLoad;
        PoolManager.OnDeallocationRequest -= HandleDeallocationRequest;
        material.OrNull()?.Destroy();
    }

    private void HandleFade()
    {
        if (Time.Now > fadeInStart)
        {
            fadeInStart = float.PositiveInfinity;
            BeginFade(1f, fadeInDuration, Step, fadeInInterpolation);
            material.OrNull()?.SetFloat(Opacity, 1f);
        }

        if (Time.Now > fadeOutStart)
        {
            fadeOutStart = float.PositiveInfinity;
            BeginFade(0f, fadeOutDuration, Opacity, fadeOutInterpolation);
        }

        if (!isFading) return;
        t = MathUtility.MoveTowards(t, targetT, fadeSpeed, Time.Delta);
        material.OrNull()?.SetFloat(fadeProperty, Interpolate.Get(t, fadeInterpolation));
        if (t != targetT) return;
        isFading = false;
        if (targetT == 0f) PoolManager.Free(this);
    }

    private void BeginFade(float target, float seconds, int property, Interpolation interpolation)
    {
        isFading = true;
        (targetT, fadeSpeed, fadeProperty, fadeInterpolation) = (target, 1f / seconds, property, interpolation);
    }

    private void Initialize()
    {
        isFading = false;
        t = targetT = 0f;
        fadeSpeed = fadeInStart = fadeOutStart = nextTick = float.PositiveInfinity;
        Show(0f, 1f);
    }

    private void Show(float step, float opacity)
    {
        if (!material.Exists()) return;
        material.SetFloat(Step, step);
        material.SetFloat(Opacity, opacity);
    }

    private void HandleDeallocationRequest(Type type)
    {
        if (type == typeof(Splat) && Object.ActiveInHierarchy) fadeOutStart = 0f;
    }

    // Puddles are removed before a save is loaded, because they are never saved.
    private void HandleLoad()
    {
        if (isAllocated) PoolManager.Free(this);
    }
}
