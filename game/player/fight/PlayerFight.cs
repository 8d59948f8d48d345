using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// The hero's attacks and dodges. The animator runs the combos: this class sets its parameters from the input, and turns its states into
/// aiming, swings and hits.
/// </summary>
public sealed partial class PlayerFight : Component
{
    public bool attackable = true;

    public bool attackEnabled = true;
    public bool dodgeEnabled = true;

    /// <summary>Seconds for which the attack button must be held before charging starts.</summary>
    public float holdUntilChargeTime = 0.4f;

    /// <summary>Seconds in which the charge grows from 0 to 1. Above <see cref="chargeUpThreshold"/> it allows a spin attack.</summary>
    public float chargeUpDuration = 1.6f;

    public float chargeUpThreshold = 1f;

    internal bool autoAimTurnToTarget;

    private readonly SafeAction onBeginAttack = new();
    private readonly SafeAction onEndAttack = new();
    private bool attackPressed;
    private bool dodgePressed;
    private bool finalAttackEngaged;
    private bool chargeAttackEngaged;
    private bool canSpecialAttack;
    private float holdTimePointEvent = float.PositiveInfinity;
    private float chargeUpPointEvent = float.PositiveInfinity;
    private int currentAttackEvents;
    private int buttonsReadInFrame = -1;

    /// <summary>
    /// Number of frames after a pause in which input is ignored, because the press that ended it isn't meant for the hero.
    /// </summary>
    private int waitFrames;

    public event Action OnBeginAttack
    {
        add => onBeginAttack.Subscribe(value);
        remove => onBeginAttack.Unsubscribe(value);
    }

    /// <summary>Raised when the last attack of a combo is over.</summary>
    public event Action OnEndAttack
    {
        add => onEndAttack.Subscribe(value);
        remove => onEndAttack.Unsubscribe(value);
    }

    public float SpecialCharge =>
        float.IsFinite(chargeUpPointEvent) ? Math.Clamp((Time.Now - chargeUpPointEvent) / chargeUpDuration, 0f, 1f) : 0f;
    public bool IsCharging => SpecialCharge > 0f;
    public bool CanBeKnockedBack => !chargeAttackEngaged;
    public bool CanBeKnockedBackInCombat => !combatKnockbackDisable || !CombatManager.InCombat;
    public bool IsRepelling { get; set; }
    public bool ChargeAttackEngaged => chargeAttackEngaged;

    public int CurrentAttackEvents
    {
        get => currentAttackEvents;
        set => currentAttackEvents = value;
    }

    public bool CanSpecialAttack
    {
        get => canSpecialAttack;
        set
        {
            if (value && !canSpecialAttack) specialAttackChargeReadySound.OrNull()?.Play();
            canSpecialAttack = value;
            PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.CanSpecialAttack, value);
        }
    }

    public void GetState(IWriter writer) => writer.WriteFlags(attackEnabled, dodgeEnabled, attackable);

    public void SetState(IReader reader)
    {
        (attackEnabled, dodgeEnabled, attackable) = reader.ReadFlags();
        currentHits.Clear();
    }

    protected override void OnCreated() => attackDirection = Transform.Forward;

    protected override void OnStart()
    {
        Register();
        if (PlayerManager.Health is { } health) health.WasHit += OnHit;
        TimeManager.PauseStateChanged += OnPauseChanged;
    }

    protected override void OnDestroyed()
    {
        TimeManager.PauseStateChanged -= OnPauseChanged;
        SaveManager.OnPreLoad -= OnPreLoad;
    }

    protected override void OnPhysicsStep()
    {
        // Read before the first physics step of the frame, because each press would otherwise take effect a frame later.
        ReadButtons();
        if (PlayerManager.InState(PlayerState.Dodging))
            PlayerManager.Rotation = Quaternion.RotateTowards(PlayerManager.Rotation, dodgeRotation, dodgeRotationSpeed * Time.Delta);
        if (dodgePressed) Dodge();
        else if (attackPressed) Attack();
        else if (Time.Now > holdTimePointEvent + holdUntilChargeTime) Charge();
        attackPressed = dodgePressed = false;
    }

    protected override void OnFrame()
    {
        if (TimeManager.IsPaused) return;
        ReadButtons();
        ReadStick();
        ApplyHits();
        TurnToTarget();
    }

    private void ReadButtons()
    {
        if (buttonsReadInFrame == Time.FrameCount || TimeManager.IsPaused) return;
        buttonsReadInFrame = Time.FrameCount;
        if (waitFrames > 0)
        {
            waitFrames--;
            return;
        }

        if (!canSpecialAttack && SpecialCharge > chargeUpThreshold) CanSpecialAttack = true;
        var (attack, dodge) = (InputManager.GameAction.Attack, InputManager.GameAction.Dodge);
        // Also read during a dodge, because the next one can be queued.
        if (dodgeEnabled && dodge.WasPressed && (PlayerManager.CanDodge || PlayerManager.InState(PlayerState.Dodging)))
        {
            dodgePressed = true;
            // A dodge also ends the slow motion of a hit.
            if (Time.SinceStartPrecise < picturesStandUntil) TimeManager.Instance.ResetTimeScale();
        }

        var isHeld = attack.IsHeld;
        if (PlayerManager.CanAttack)
        {
            if (attackEnabled && attack.WasPressed) (attackPressed, holdTimePointEvent) = (true, Time.Now);
        }
        else if (isHeld)
        {
            attackPressed = isHeld = false;
            specialAttackChargeSounds.OrNull()?.Stop();
        }

        if (!isHeld) holdTimePointEvent = float.PositiveInfinity;
        PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.AttackPressed, isHeld);
    }

    private void Attack()
    {
        if (PlayerManager.InState(PlayerState.Dodging))
        {
            queuedAttack |= canQueueInput;
            return;
        }

        if (IsRepelling || !PlayerManager.CanAttack) return;
        Aim();
        CanQueueInput = false;
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.AttackTrigger);
    }

    private void Charge()
    {
        // Charging would end the dodge and its protection, so it has to wait.
        if (!PlayerManager.CanAttack || PlayerManager.InState(PlayerState.Dodging)) return;
        CanSpecialAttack = false;
        holdTimePointEvent = float.PositiveInfinity;
        chargeUpPointEvent = Time.Now;
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.ChargeAttackTrigger);
        PlayerManager.AddState(PlayerState.Attacking);
        CameraManager.CameraController?.PlaySpinChargeZoom();
    }

    /// <summary>Cancels the charge.</summary>
    private void OnHit()
    {
        CanSpecialAttack = false;
        holdTimePointEvent = chargeUpPointEvent = float.PositiveInfinity;
        if (PlayerManager.Parameters is { } parameters)
        {
            parameters.SetBool(PlayerAnimatorParameter.AttackPressed, false);
            parameters.ResetTrigger(PlayerAnimatorParameter.ChargeAttackTrigger);
            parameters.SetTrigger(PlayerAnimatorParameter.BreakChargeAttack);
        }

        specialAttackChargeSounds.OrNull()?.Stop();
        CameraManager.CameraController?.StopSpinChargeZoom(false);
    }

    private void OnPauseChanged(bool isPaused)
    {
        if (!isPaused) waitFrames = 2;
    }

    private void OnPreLoad()
    {
        nextDodge = Time.Now;
        currentHits.Clear();
        attackPressed = dodgePressed = autoAimTurnToTarget = false;
        (thing, purpose, pointedUntil) = (null, Purpose.None, 0f);
        CanQueueInput = false;
    }
}
