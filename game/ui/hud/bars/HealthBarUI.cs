/*
 * Connects the gauge to the hero's PlayerHealth. Changes arrive in HandleHealth and
 * HandleMaxValueChange, and a restored heart can wait until its orb reaches the gauge.
 * HandlePreLoad clears initialized and HandlePostLoad sets it after reading the current numbers;
 * in between, HandleValueChange leaves out the reactions of the filament and the glow. OnFrame
 * advances the liquid, the filament, the colour and the growth, in this order.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>The gauge that shows the hero's hearts. Health orbs fly into it, and it blinks when few hearts are left.</summary>
public sealed partial class HealthBarUI : BarUI
{
    public HealthBarInspectorSetup healthSetup = new();
    public Vector3 orbTargetEndOffset;

    /// <summary>The position of the gauge's top in the level.</summary>
    [NotSerialized] public Transform? worldSpacePoint;

    /// <summary>
    /// The orb registered last. While it is active, HandleHealth holds back restored hearts: if the
    /// gauge went from 2 to 3, a health of 4 waits for the orb.
    /// </summary>
    private Orb? currentOrb;
    /// <summary>
    /// Set by a new maximum and cleared by the next value, which is shown without sound because of
    /// it.
    /// </summary>
    private bool maxHealthChanged;
    private Action<Orb>? orbArrived;

    private static PlayerHealth? Player => PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Health : null;

    /// <summary>Moves an orb to the gauge. Its heart is shown on arrival.</summary>
    public void RegisterOrb(HealthOrb orb)
    {
        currentOrb = orb;
        var path = healthSetup.paths.OrNull()?.GetPath();
        // Moves the end of the path to the current top of the gauge, whose position changes when
        // the gauge grows.
        if (path?.BezierPoints is { Length: > 0 } points)
            points[^1].Transform.Position = healthSetup.gaugeTop.Position + orbTargetEndOffset;
        // The delegate is created once and reused for later orbs.
        orb.Move(path, orbArrived ??= HandleOrbArrived, healthSetup.gaugeTop);
    }

    public override void HandleValueChange(int newValue)
    {
        // The mute is only extended for this one change and restored at the end, so a mute caused
        // by loading survives it.
        var wasMuted = muteAudioEffects;
        muteAudioEffects |= maxHealthChanged;
        base.HandleValueChange(newValue);
        if (!initialized)
        {
            // Makes the loaded value look unchanged, so that later comparisons don't take it for a
            // loss or a gain.
            LastValue = InternalValue;
            return;
        }

        // Set before the filament is started, because both the branch below and
        // HandleFilamentState depend on it. With a threshold of 2, two hearts are low and three
        // are not.
        lowHealth = lowHealthThreshold >= newValue;
        if (InternalValue < LastValue)
        {
            // With low health, UpdateFilament controls the thread through the blinking curves
            // instead.
            if (!lowHealth) healthSetup.filamentThreadGlow.SetTarget(1f);
            // Starts from 0 even if an earlier flash is still running, so that each lost heart is
            // visible.
            healthSetup.filamentFlash.SetT(0f);
            healthSetup.filamentFlash.SetTarget(1f);
        }
        else
        {
            healthSetup.filamentThreadGlow.SetTarget(0f);
        }

        if (InternalValue > LastValue) SetFluidGlow(0.3f);
        maxHealthChanged = false;
        muteAudioEffects = wasMuted;
    }

    public override void HandleMaxValueChange(int newMaxValue)
    {
        // Set before the base method, so that it already applies to value changes caused by the
        // triggers.
        maxHealthChanged = true;
        base.HandleMaxValueChange(newMaxValue);
    }

    public override void RefreshAppearance() => HandleHealthBarMaxSizeIncrease();

    protected override void InheritedCreationStep()
    {
        healthSetup.filamentFlash.OnStateChanged += HandleFilamentState;
        healthSetup.filamentThreadGlow.OnStateChanged += HandleFilamentState;
        healthSetup.XPBar.XPMaxChanged += HandleHealthBarMaxSizeIncrease;
        // A separate object in the scene, so OnDestroyed has to remove it.
        worldSpacePoint = new SceneObject("Gauge in the level").Transform;
    }

    protected override void HookupEvents()
    {
        DialogueManager.Instance.AddSubscriber(ResetFilament, DialogueEvent.Filament);
        if (Player is not { } player) return;
        player.MaxHealthChanged += HandleMaxValueChange;
        player.HealthChanged += HandleHealth;
        player.OnPreLoadState += HandlePreLoad;
    }

    /// <summary>
    /// Clearing initialized keeps values that change during the load from flashing the filament.
    /// </summary>
    protected override void HandlePreLoad() => (muteAudioEffects, initialized) = (true, false);

    protected override void HandlePostLoad()
    {
        if (Player is not { } player)
        {
            Object.SetActive(false);
            return;
        }

        base.HandlePostLoad();
        // The maximum comes first, since the value is clamped to it. Silent skips the growth
        // sequence; the next line builds the sections at once.
        HandleMaxValueChangeInternal(player.maxHealth, silent: true);
        HandleHealthBarMaxSizeIncrease();
        HandleValueChange(player.Health);
        initialized = true;
        // Computed here because HandleValueChange returns before this step while the gauge isn't
        // initialized.
        lowHealth = lowHealthThreshold >= player.Health;
        // The heartbeat from before the hero's death doesn't continue.
        lowHealthT = 0f;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (healthSetup.barContainerAnimator.Exists()) barContainerParameters = new(healthSetup.barContainerAnimator);
        if (healthSetup.increaseParticlesAnimator.Exists()) particleParameters = new(healthSetup.increaseParticlesAnimator);
        // They stay disabled until the growth sequence reaches AnimationStart.
        WakeAnimators(false);
    }

    protected override void OnFrame()
    {
        if (Player is null) return;
        UpdateGauge();
        UpdateFilament();
        UpdateColor();
        UpdateGrowth();
    }

    protected override void OnAfterFrame()
    {
        // A camera position that is not a number would otherwise be carried over to
        // worldSpacePoint.
        if (CameraManager.Camera is { } camera && !float.IsNaN(camera.Transform.Position.x))
            worldSpacePoint!.Position = camera.ScreenToWorld(healthSetup.gaugeTop.Position with { z = 1f });
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        worldSpacePoint.OrNull()?.Object.Destroy();
    }

    private void HandleOrbArrived(Orb orb)
    {
        currentOrb = null;
        // Reads the health at the time of arrival, so several hearts restored during the flight
        // appear together.
        if (Player is { } player) HandleValueChange(player.Health);
    }

    /// <summary>Shows the hero's health: lost hearts immediately, and restored ones when their orb arrives.</summary>
    private void HandleHealth(int health)
    {
        // A restored heart is normally shown when its orb arrives. An orb that has returned to the pool will never arrive, so the heart is
        // shown immediately.
        if (LastValue > health || InternalValue > health || currentOrb is not { IsActiveAndEnabled: true }) HandleValueChange(health);
    }

    /// <summary>
    /// References that aren't nullable are used without a check, so they must be assigned in the
    /// inspector.
    /// </summary>
    [Serializable]
    public sealed class HealthBarInspectorSetup
    {
        public XPSteam? XPSteam;
        public XPBarUI XPBar = null!;
        public OrbPaths? paths;
        public RectTransform gaugeTop = null!;
        public TInterpolator filamentFlash = null!;
        public TInterpolator filamentThreadGlow = null!;
        public ControlledAnimator? steamAnimator;
        public ControlledAnimator? increaseParticlesAnimator;
        public ControlledAnimator? barContainerAnimator;
        public Image liquidSurface = null!;
        public Image liquid = null!;
        public ControlledAudioSource? filamentSounds;
        public ControlledAudioSource? lowHealthLoop;
        public ControlledAudioSourceClip? healthBarSizeIncreaseAudio;
    }
}
