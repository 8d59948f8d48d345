using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

public partial class HealthBar
{
    /// <summary>Width of a boss's health bar in its local space, where its centre is at 0.</summary>
    private const float EpicWidth = 454f;

    private static readonly Vector3 BossScale = new(0.0035f, 0.005f, 0.0035f);

    public bool bossHealthBar;
    public bool epicHealthBar;
    public string desription = "Enables Chips and Chunk features";

    public Image? healthBar;

    /// <summary>The image that flashes over the part of the bar that has just been lost.</summary>
    public Image? chipBar;

    public Image? chipBarMask;
    public float chipDuration = 0.1f;

    public bool doChunks;
    public HealthBarChunk? chunk;

    /// <summary>Width of the line between two segments, as a fraction of the bar.</summary>
    public float chunkWidth;

    public bool doScale;
    public RectTransform? scaleRect;
    public float scaleFactor = 1.5f;
    public ExtendedCurve scaleCurve = new(Interpolation.QuadraticEaseOut);
    public float scaleDuration = 0.25f;

    public bool doShake;
    public RectTransform? shakeRect;
    public float shakeAmount = 0.1f;
    public float shakeDuration = 0.1f;

    public ParticleSystem? particle;

    private readonly List<HealthBarChunk> chunks = [];
    private RectTransform? chunkHolder;
    private TimeValue chipTimer = float.PositiveInfinity;
    private Vector2 originalSizeDelta;
    private Vector2 originalPivot;
    private float maxHealth = 0.1f;
    private float scaleT = 1f;
    private float shakeEnd = float.NegativeInfinity;
    private bool isShaking;

    /// <summary>Divides a boss's health bar into one segment for each health point.</summary>
    public void SetChunks(float maximum)
    {
        if (!epicHealthBar || !doChunks || !chunk.Exists()) return;
        maxHealth = maximum;
        foreach (var line in chunks)
            if (line.Exists()) PoolManager.Free(line);
        chunks.Clear();
        for (var i = 1; i < maximum; i++)
        {
            var line = PoolManager.Allocate(chunk)!;
            line.Transform.SetParent(chunkHolder.OrNull() ?? Transform, keepWorldPlacement: false);
            line.SetAnchor(i / maximum, chunkWidth);
            chunks.Add(line);
        }
    }

    private void FindEpicParts()
    {
        chunkHolder = this.FindChildWithName("Chunks") as RectTransform;
        if (bossHealthBar) Transform.LocalScale = BossScale;
        if (scaleRect.Exists()) originalSizeDelta = scaleRect.SizeDelta;
        if (shakeRect.Exists()) originalPivot = shakeRect.Pivot;
    }

    /// <summary>
    /// Sets the filled fraction of the bar. The filled part is extended by half the width of a separator line, so that its end is hidden
    /// behind the line.
    /// </summary>
    private void SetHealthBar(float share)
    {
        if (healthBar.Exists() && healthBar.FillAmount != share) healthBar.FillAmount = share + chunkWidth / 2f;
    }

    private void ShowLoss(float before, float after)
    {
        if (chipBar.Exists() && chipBarMask.Exists())
        {
            chipBar.Object.SetActive(true);
            chipBar.FillAmount = 1f - after;
            chipBarMask.Object.SetActive(true);
            chipBarMask.FillAmount = before;
            chipTimer = TimeValue.Delay(chipDuration, Clock.Normal);
        }

        if (particle.Exists())
        {
            particle.Transform.LocalPosition = new Vector3((Math.Clamp((before + after) / 2f, 0f, 1f) - 0.5f) * EpicWidth, 0f, 0f);
            particle.Play();
        }

        if (doScale) SetSize(0f);
        shakeEnd = Time.Now + shakeDuration;
        isShaking = doShake && shakeRect.Exists();
    }

    private void AnimateLoss()
    {
        if (chipTimer.HasPassed)
        {
            chipTimer = float.PositiveInfinity;
            chipBar.OrNull()?.Object.SetActive(false);
            chipBarMask.OrNull()?.Object.SetActive(false);
        }

        if (doScale && scaleT < 1f) SetSize(MathUtility.MoveTowards(scaleT, 1f, Time.Delta / scaleDuration));
        if (!isShaking) return;
        isShaking = Time.Now < shakeEnd;
        shakeRect!.Pivot = isShaking ? originalPivot + SharedRandom.InsideUnitCircle * shakeAmount : originalPivot;
    }

    private void SetSize(float t)
    {
        scaleT = t;
        if (scaleRect.Exists())
            scaleRect.SizeDelta = originalSizeDelta * (scaleFactor + (1f - scaleFactor) * Math.Clamp(scaleCurve.Get(t), 0f, 1f));
    }
}
