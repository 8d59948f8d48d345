using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>An orb that heals the hero. After reaching him, it flies across the screen to his health bar.</summary>
public sealed class HealthOrb : Orb
{
    /// <summary>Duration in seconds of the flight from the hero to the health bar.</summary>
    public float towardsHealthBarDuration = 1f;
    public ExtendedCurve healthBarPathInterpolation = new();
    public TInterpolator? towardsHealthBarInterpolator;

    /// <summary>Drawn between two points of the orb on its flight to the health bar.</summary>
    public VisualTrail? trailRenderer;
    public Transform[] trailPoints = [];
    public float trailFadeOutDuration = 1f;

    public List<ParticleSystem> particles = [];

    /// <summary>Seconds that the orb stays with the hero before it flies to the health bar.</summary>
    public float waitUntilFlyToBar = 0.12f;

    private Action<Orb>? reachedHealthBar;
    private TimeValue? waitUntilFlyTimer;
    private VisualTrail? trailInstance;
    private bool towardsHealthBar;

    /// <summary>Whether the orb has reached the hero and will heal him after a short delay.</summary>
    internal bool IsWaitingToHeal => waitUntilFlyTimer is not null;

    internal override bool IsSpent => towardsHealthBar;

    protected override ExtendedCurve MoveInterpolation => towardsHealthBar ? healthBarPathInterpolation : base.MoveInterpolation;
    protected override float FlightDuration => towardsHealthBar ? towardsHealthBarDuration : base.FlightDuration;

    private static HealthBarUI? Gauge => IngameUIManager.BarUIs?.healthBar.OrNull();

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(trailRenderer, 1);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (waitUntilFlyTimer is not { HasPassed: true }) return;
        waitUntilFlyTimer = null;
        FlyToGauge();
    }

    protected override void OnPickup()
    {
        base.OnPickup();
        if (PlayerManager.Health is { } health) health.incomingHealth += valuePoints;
        foreach (var system in particles)
            if (system.Exists()) system.Stop(withChildren: true, ParticleStop.StopAndClear);
    }

    protected override void OnOrbCollected()
    {
        PlayerManager.PlayerAppearance?.glow.OrNull()?.Glow();
        waitUntilFlyTimer = TimeValue.Delay(waitUntilFlyToBar, Clock.Normal);
    }

    protected override void DoReset()
    {
        base.DoReset();
        foreach (var system in particles)
            if (system.Exists()) system.Play(withChildren: true);
        trailInstance.OrNull()?.Deactivate(trailFadeOutDuration, Gauge?.worldSpacePoint);
        trailInstance = null;
        waitUntilFlyTimer = null;
        towardsHealthBar = false;
        if (towardsHealthBarInterpolator.Exists()) towardsHealthBarInterpolator.SetT(0f);
    }

    // While the orb flies to the health bar, its path is in screen coordinates and must be converted.
    protected override Vector3 GetPosition(float t)
    {
        var position = base.GetPosition(t);
        return towardsHealthBar && CameraManager.Camera is { } camera ? camera.ScreenToWorld(position) : position;
    }

    protected override Vector3 GetPosition()
    {
        var position = base.GetPosition();
        return towardsHealthBar && CameraManager.Camera is { } camera ? camera.WorldToScreen(position) : position;
    }

    private void FlyToGauge()
    {
        towardsHealthBar = true;
        var gauge = Gauge;
        if (gauge is not null && trailRenderer.Exists()) DrawTrail();
        gauge?.RegisterOrb(this);
        if (PlayerManager.Health is { } health)
        {
            health.Heal(valuePoints);
            if (health.incomingHealth > 0) health.incomingHealth -= valuePoints;
        }

        // The rest of the animation moves the orb to the health bar. Without a health bar, the orb returns to the pool now.
        if (gauge is null || !IsMoving)
        {
            Despawn();
            return;
        }

        WhenArrived(reachedHealthBar ??= ReachedHealthBar);
        if (colorInterpolator.Exists()) colorInterpolator.SetTarget(0f);
        if (towardsHealthBarInterpolator.Exists()) towardsHealthBarInterpolator.SetTarget(1f);
    }

    private void DrawTrail()
    {
        trailInstance = PoolManager.Allocate(trailRenderer, Transform.Position);
        if (trailInstance is null || trailPoints is not [var pivot, var end, ..]) return;
        (trailInstance.targetPivot, trailInstance.targetEnd) = (pivot, end);
        trailInstance.Activate();
    }

    private void ReachedHealthBar(Orb orb) => Despawn();

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        waitUntilFlyTimer = reader.ReadBoolean() ? TimeValue.Read(reader) : null;
    }

    public override void GetState(IWriter writer)
    {
        base.GetState(writer);
        writer.Write(waitUntilFlyTimer is not null);
        waitUntilFlyTimer?.GetState(writer);
    }
}
