using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A cloud of gas that is shown and hidden by signals.</summary>
public sealed class PoisonGasCloud : ActivatableRelay
{
    /// <summary>Seconds for which new gas is harmless, because the player can't see it yet.</summary>
    private const float HARMLESS_TIME = 1.2f;

    public BehaviourTriggerCollection onActivate = new("On Activate");
    public BehaviourTriggerCollection onDeactivate = new("On Deactivate");

    /// <summary>The area in which the cloud can be heard.</summary>
    public SphereCollider audioTrigger = null!;
    public ColliderEvents audioTriggerEvents = null!;

    private ParticleSystemWind? wind;
    private SphereCollider? poison;
    private TransformOffsetter? decal;
    private bool isPlayerWithinRange;
    private bool isListening;
    private float poisonTime = float.PositiveInfinity;

    public bool CanBeHeard => isPlayerWithinRange && AppearEnabled;
    public override IEnumerable<IActivationNode> Receivers => [.. targets.Receivers, .. onDeactivate.Receivers, .. onActivate.Receivers];

    protected override void OnCreated()
    {
        base.OnCreated();
        wind = GetInChildren<ParticleSystemWind>(includeInactive: true);
        poison = GetInChildren<PoisonGasCoughZone>(includeInactive: true)?.Get<SphereCollider>();
        decal = GetInChildren<TransformOffsetter>(includeInactive: true);
        if (wind is null) this.Error("Could not find particle system wind.");
        if (poison is null) this.Error("Could not find sphere collider.");
        if (decal is null) this.Error("Could not find projector.");
    }

    protected override void OnStart()
    {
        base.OnStart();
        audioTriggerEvents.TriggerEnter += (_, _) => SetPlayerWithinRange(true);
        audioTriggerEvents.TriggerExit += (_, _) => SetPlayerWithinRange(false);
        Show(enabledByDefault, default, force: true);
        PingOutputs(enabledByDefault);
    }

    protected override void OnFrame()
    {
        if (Time.Now >= poisonTime) SetPoisonous(true);

        // Tried again in each frame until the manager exists, because its template may still be loading.
        if (isListening || GasCloudManager.Instance is null) return;
        isListening = true;
        audioTrigger.Radius = GasCloudManager.AudioSourceRadius;
        SetPlayerWithinRange(PlayerManager.PlayerExists
            && Physics.CheckSphere(audioTrigger.Transform.Position + audioTrigger.Center, audioTrigger.Radius, 1 << PlayerManager.Layer));
    }

    public override void SetTargetsActivated(bool activated, float animationDelay)
    {
        base.SetTargetsActivated(activated, animationDelay);
        PingOutputs(activated);
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
        Show(enabled, sender.Exists() ? sender.Transform.Position : default, ActivatableManager.IsPropagating);
        GasCloudManager.SetActive(this, CanBeHeard);
    }

    public override void Propagate()
    {
        onActivate.Propagate(this, isAppearingEnabled, 0f);
        onDeactivate.Propagate(this, !isAppearingEnabled, 0f);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        Show(isEnabled, default, force: true);
        GasCloudManager.SetActive(this, CanBeHeard);
    }

    private void SetPlayerWithinRange(bool isWithin)
    {
        isPlayerWithinRange = isWithin;
        GasCloudManager.SetActive(this, CanBeHeard);
    }

    private void PingOutputs(bool activated)
    {
        onActivate.Invoke(this, activated, 0f);
        onDeactivate.Invoke(this, !activated, 0f);
    }

    /// <summary>Shows or hides the cloud. It is only poisonous while it is visible.</summary>
    /// <param name="force">Whether the cloud appears or disappears at once.</param>
    private void Show(bool isShown, Vector3 source, bool force)
    {
        wind.OrNull()?.SetParticlesActive(isShown, source, force);
        decal.OrNull()?.SetActivated(!isShown, force);
        if (isShown && !force) poisonTime = Time.Now + HARMLESS_TIME;
        else SetPoisonous(isShown);
    }

    private void SetPoisonous(bool isPoisonous)
    {
        poison.OrNull()?.Enabled = isPoisonous;
        poisonTime = float.PositiveInfinity;
    }
}
