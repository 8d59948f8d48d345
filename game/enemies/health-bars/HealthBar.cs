using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// A health bar that follows an enemy and shows its health from 0 to 1. After a hit, a second bar shows the old value for a moment. The
/// bars of bosses are "epic": lost health flashes and splinters, and each health point has its own segment.
/// </summary>
public partial class HealthBar : TargetMatcher, IState
{
    public float delayedHealthDelay = 0.15f;
    public float delayedHealthSpeed = 0.6f;
    public float delayedHealthSmoothing = 0.5f;

    public ExtendedCurve fadeInCurve = new(Interpolation.QuarticEaseOut);
    public float fadeInDuration = 0.8f;
    public ExtendedCurve fadeOutCurve = new(Interpolation.Logistic);
    public float fadeOutDuration = 0.5f;

    private RectTransform? healthTransform;
    private RectTransform? delayedHealthTransform;
    private CanvasGroup? canvasGroup;
    private Canvas? canvas;
    private float rectWidth;
    private float health;
    private float delayedHealth;
    private float delayedHealthVelocity;
    private float nextDelayedHealthMove;
    private float fadeTargetT;
    private float fadeT;

    public float Health => health;

    /// <summary>Target of the fade: 1 for visible, 0 for hidden.</summary>
    public float FadeTargetT
    {
        get => fadeTargetT;
        set => fadeTargetT = value;
    }

    private float FadeSpeed => 1f / (fadeTargetT == 0f ? fadeOutDuration : fadeInDuration);
    private ExtendedCurve FadeCurve => fadeTargetT == 0f ? fadeOutCurve : fadeInCurve;

    public override void Allocate()
    {
        base.Allocate();
        Initialize();
    }

    public override void Free()
    {
        base.Free();
        Initialize();
    }

    /// <summary>Fills the bar and hides it.</summary>
    public void Initialize()
    {
        SetHealth(1f, true);
        SetVisible(false, true);
    }

    /// <param name="value">The fraction of the full health, 0 to 1.</param>
    /// <param name="force">Whether to skip the animation, as after loading a save.</param>
    public void SetHealth(float value, bool force = false)
    {
        if (epicHealthBar)
        {
            if (!force && value < health) ShowLoss(health, value);
            SetHealthBar(value);
        }
        // The second bar shows the old health and starts to move after a delay. Only the first hit starts this delay; further hits don't
        // extend it.
        else if (!force && MathF.Abs(health - delayedHealth) < 0.01f) nextDelayedHealthMove = Time.Now + delayedHealthDelay;

        health = value;
        SetTransformHealth(healthTransform, health);
        if (!force) return;
        (delayedHealth, delayedHealthVelocity) = (health, 0f);
        SetTransformHealth(delayedHealthTransform, health);
    }

    public void SetVisible(bool isVisible, bool force = false)
    {
        fadeTargetT = isVisible ? 1f : 0f;
        if (force) SetFade(fadeTargetT);
    }

    public void MakeVisible()
    {
        fadeTargetT = 1f;
        SetHealth(1f);
    }

    public void TakeDamage() => SetHealth(health - 1f / maxHealth);

    protected override void OnCreated()
    {
        rectWidth = (Transform as RectTransform)?.Rect.width ?? 0f;
        canvasGroup = Get<CanvasGroup>();
        canvas = Get<Canvas>();
        if (epicHealthBar)
        {
            FindEpicParts();
            return;
        }

        healthTransform = this.FindChildWithName("Health") as RectTransform;
        delayedHealthTransform = this.FindChildWithName("DelayedHealth") as RectTransform;
    }

    protected override void OnStart()
    {
        if (canvas.Exists()) canvas.Camera = CameraManager.Camera;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        FollowHealth();
        if (epicHealthBar) AnimateLoss();
        if (fadeT != fadeTargetT) SetFade(MathUtility.MoveTowards(fadeT, fadeTargetT, Time.Delta * FadeSpeed));
    }

    /// <summary>
    /// Lowers the second bar, which shows the old health, smoothly to the current health. If the enemy is healed, the bar jumps up.
    /// </summary>
    private void FollowHealth()
    {
        if (delayedHealth == health || Time.Now < nextDelayedHealthMove) return;
        if (delayedHealth < health) (delayedHealth, delayedHealthVelocity) = (health, 0f);
        else
            delayedHealth = MathUtility.SmoothDamp(delayedHealth, health, ref delayedHealthVelocity, delayedHealthSmoothing,
                delayedHealthSpeed, Time.Delta);
        SetTransformHealth(delayedHealthTransform, delayedHealth);
    }

    private void SetFade(float t)
    {
        fadeT = t;
        if (canvasGroup.Exists()) canvasGroup.Alpha = FadeCurve.Get(t);
    }

    /// <summary>Moves the right end of a bar to the given fraction of the full width.</summary>
    private void SetTransformHealth(RectTransform? bar, float share)
    {
        if (bar.Exists()) bar.OffsetMax = new Vector2((share - 1f) * rectWidth, bar.OffsetMax.y);
    }

    public void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        health = reader.ReadSingle();
        delayedHealth = BooleanPacker.Get(pack, 0) ? health : reader.ReadSingle();
        delayedHealthVelocity = 0f;
        nextDelayedHealthMove = Time.Now + (BooleanPacker.Get(pack, 1) ? 0f : reader.ReadSingle());
        fadeTargetT = BooleanPacker.Get(pack, 2) ? 1f : 0f;
        SetFade(BooleanPacker.Get(pack, 3) ? fadeTargetT : reader.ReadSingle());
        if (epicHealthBar) SetHealthBar(health);
        SetTransformHealth(healthTransform, health);
        SetTransformHealth(delayedHealthTransform, delayedHealth);
    }

    public void GetState(IWriter writer)
    {
        bool hasCaughtUp = delayedHealth == health, mayMove = Time.Now >= nextDelayedHealthMove, isFaded = fadeT == fadeTargetT;
        var pack = BooleanPacker.Set(0, 0, hasCaughtUp);
        pack = BooleanPacker.Set(pack, 1, mayMove);
        pack = BooleanPacker.Set(pack, 2, fadeTargetT >= 1f);
        pack = BooleanPacker.Set(pack, 3, isFaded);
        writer.Write(pack);
        writer.Write(health);
        if (!hasCaughtUp) writer.Write(delayedHealth);
        if (!mayMove) writer.Write(nextDelayedHealthMove - Time.Now);
        if (!isFaded) writer.Write(fadeT);
    }
}
