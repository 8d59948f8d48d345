using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>The hero's sword, which is in his hand, on his back or hidden. He can't attack without it.</summary>
public sealed partial class SwordController : Component
{
    /// <summary>
    /// Progress of each animation (0 to 1) at which the sword moves from the hero's hand to his back, or from his back to his hand.
    /// </summary>
    private const float SHEATH_ANIMATION_TIME = 0.5f;

    private const float UNSHEATH_ANIMATION_TIME = 0.5f;

    public SceneObject sword = null!;
    public SceneObject unsheathedPoint = null!;
    public SceneObject sheathedPoint = null!;

    /// <summary>
    /// Minimum time after a fight until the hero sheathes the sword, in seconds; <see cref="sheathWaitMax"/> is the maximum.
    /// </summary>
    public float sheathWaitMin = 4f;

    public float sheathWaitMax = 7f;

    /// <summary>
    /// Speed of the transition between the arm's animations with and without a drawn sword, in complete transitions per second.
    /// </summary>
    public float sheathFloatChangeSpeed = 5f;

    public ControlledAudioSource? drawSound, sheathSound;

    /// <summary>Whether the level forces the sword to stay on the hero's back (true) or in his hand (false); null if neither.</summary>
    [NotSerialized] public bool? forceSheath;

    private bool? forceVisibility;
    private Renderer[] renderers = [];
    private bool isSwordVisible = true;
    private bool isSheathed = true;
    private bool idling;
    private float sheathWaitTimer;
    private float sheathFloatT = 1f;
    private float sheathFloatTarget = 1f;

    public bool Visible
    {
        get => isSwordVisible && (forceVisibility ?? true);
        set
        {
            if (value == isSwordVisible) return;
            isSwordVisible = value;
            Show(value);
        }
    }

    public bool Sheathed
    {
        get => isSheathed && (forceSheath ?? true);
        set => isSheathed = value;
    }

    public bool? ForceVisibility
    {
        get => forceVisibility;
        set
        {
            forceVisibility = value;
            Show(value ?? isSwordVisible);
        }
    }

    public bool? ForceSheath
    {
        get => forceSheath;
        set
        {
            if (value is { } sheathed) SetSheathInstant(sheathed);
            forceSheath = value;
            if (value is null) SetSheathInstant(isSheathed);
        }
    }

    public bool CanSheath => PlayerManager.CanUseControls && PlayerManager.Fight?.SpecialCharge is null or 0f
        && !PlayerManager.State.IsAny(
            PlayerState.AutoWalking | PlayerState.BezierWalking | PlayerState.Attacking | PlayerState.Interacting);

    public void ForceSheathAnimated(bool sheathed)
    {
        SetSheath(sheathed);
        forceSheath = sheathed;
    }

    public void SetSheath(bool sheathed)
    {
        if (!Visible || Sheathed == sheathed || forceSheath.HasValue) return;
        PlayerManager.Parameters?.SetTrigger(sheathed ? PlayerAnimatorParameter.SwordSheath : PlayerAnimatorParameter.SwordUnsheath);
    }

    public void SetSheathInstant(bool sheathed)
    {
        if (sheathed) PutOnBack();
        else TakeInHand();
    }

    public void GetState(IWriter writer) =>
        writer.WriteFlags(forceVisibility.HasValue, forceVisibility ?? false, forceSheath.HasValue, forceSheath ?? false);

    public void SetState(IReader reader)
    {
        var (isShown, shown, isHeld, held) = reader.ReadFlags();
        ForceVisibility = isShown ? shown : null;
        ForceSheath = isHeld ? held : null;
    }

    protected override void OnCreated()
    {
        var shown = new List<Renderer>();
        sword.GetAllInChildren(shown, includeInactive: true);
        shown.RemoveAll(static renderer => !renderer.Enabled);
        renderers = [.. shown];
    }

    protected override void OnStart()
    {
        PlayerManager.SubscribeStateHandler(OnInteractingChanged, PlayerState.Interacting);
        PlayerManager.AddStateEnterListener("SwordSheathed", OnSheathing);
        PlayerManager.AddStateEnterListener("SwordUnsheathed", OnDrawing);
        PlayerManager.AddStateEnterListener("Idle", () => idling = true);
        PlayerManager.AddStateExitListener("Idle", OnIdleEnds);
        PlayerManager.ControlledAnimator?.AddStateNormalizedTimeListener("SwordSheathed", SHEATH_ANIMATION_TIME, (_, _) => PutOnBack());
        PlayerManager.ControlledAnimator?.AddStateNormalizedTimeListener("SwordUnsheathed", UNSHEATH_ANIMATION_TIME,
            (_, _) => TakeInHand());
        PlayerManager.SubscribeStateHandler((_, _) => TakeInHand(), PlayerState.Attacking);
        PlayerManager.AddStateEnterListener("AttackFinal", OnFinalAttackBegins);
        PlayerManager.AddStateExitListener("AttackFinal", FadeGlow);
        PlayerManager.AddStateExitListener("ChargeAttack", FadeGlow);
    }

    protected override void OnFrame()
    {
        UpdateGlow();
        PutAwayInTime();
        UpdateArm();
    }

    private void PutAwayInTime()
    {
        if (forceSheath.HasValue || sheathWaitTimer <= 0f || idling || CombatManager.InCombat || !CanSheath) return;
        sheathWaitTimer -= Time.Delta;
        if (sheathWaitTimer < 0f) SetSheath(true);
    }

    /// <summary>Blends to an animation in which the hero's right arm swings freely while the sword is on his back.</summary>
    private void UpdateArm()
    {
        if (PlayerManager.Parameters is not { } parameters) return;
        var current = parameters.GetFloat(PlayerAnimatorParameter.SwordSheathed);
        if (current == sheathFloatTarget) return;
        sheathFloatT += Time.Delta * sheathFloatChangeSpeed;
        parameters.SetFloat(PlayerAnimatorParameter.SwordSheathed,
            current + (sheathFloatTarget - current) * Math.Clamp(sheathFloatT, 0f, 1f));
    }

    private void PutOnBack()
    {
        sword.Transform.SetParent(sheathedPoint.Transform, keepWorldPlacement: false);
        isSheathed = true;
    }

    private void TakeInHand()
    {
        sheathWaitTimer = SharedRandom.Range(sheathWaitMin, sheathWaitMax);
        sword.Transform.SetParent(unsheathedPoint.Transform, keepWorldPlacement: false);
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.SwordSheathBreak);
        // Called repeatedly during a fight, but the sound must only play when the sword is drawn.
        if (isSheathed) drawSound.OrNull()?.Play();
        isSheathed = false;
        sheathFloatT = sheathFloatTarget = 0f;
    }

    private void OnSheathing()
    {
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.SwordSheathBreak);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.SwordSheath);
        (sheathFloatT, sheathFloatTarget) = (0f, 1f);
        sheathSound.OrNull()?.Play();
    }

    private void OnDrawing()
    {
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.SwordSheathBreak);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.SwordUnsheath);
        sheathFloatT = sheathFloatTarget = 0f;
    }

    private void OnIdleEnds()
    {
        idling = false;
        if (!isSheathed) TakeInHand();
    }

    /// <summary>Hides a drawn sword during interactions that need both hands.</summary>
    private void OnInteractingChanged(PlayerState state, PlayerState previous)
    {
        if (state != PlayerState.Interacting || Sheathed) Visible = true;
        else if (PlayerManager.Parameters?.GetInt(PlayerAnimatorParameter.InteractState) is 0 or 1 or (>= 5 and <= 11)) Visible = false;
    }

    private void Show(bool visible)
    {
        if (forceVisibility.HasValue && forceVisibility != visible) return;
        foreach (var renderer in renderers)
            if (renderer.Exists()) renderer.Enabled = visible;
    }
}
