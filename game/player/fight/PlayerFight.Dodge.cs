using Engine;

/// <summary>Dodges, and the input that is queued during a dodge.</summary>
public sealed partial class PlayerFight
{
    /// <summary>Whether the hero can dodge while the stick is centred. He then dodges forwards.</summary>
    public bool canDodgeWithoutMoving = true;

    /// <summary>Seconds between the end of a dodge and the next one.</summary>
    public float dodgeCooldown;

    /// <summary>Turning speed into the direction of a dodge, in degrees per second.</summary>
    public float dodgeRotationSpeed = 900f;

    /// <summary>Progress of a dodge (0 to 1) after which a button press is queued until the dodge ends.</summary>
    public float queuePossibleNormalizedTime = 0.45f;

    public ControlledAudioSource? dodgeVoices;
    public ControlledAudioSource? dodgeEffects;

    private bool canQueueInput;
    private bool queuedAttack;
    private bool queuedDodge;
    private float nextDodge = float.NegativeInfinity;
    private Quaternion dodgeRotation = Quaternion.Identity;

    public bool CanQueueInput
    {
        get => canQueueInput;
        set
        {
            canQueueInput = value;
            if (!value) queuedAttack = queuedDodge = false;
        }
    }

    private void Dodge()
    {
        if (PlayerManager.InState(PlayerState.Dodging))
        {
            if (!canQueueInput) return;
            // Discards a queued attack, because the queued dodge would interrupt it anyway.
            (queuedDodge, queuedAttack) = (true, false);
            return;
        }

        if (Time.Now < nextDodge || !PlayerManager.CanDodge) return;
        CanQueueInput = false;
        specialAttackChargeSounds.OrNull()?.Stop();
        CameraManager.CameraController?.StopSpinChargeZoom(false);
        if (!canDodgeWithoutMoving && !InputManager.PrimaryVelocityActive) return;

        var way = InputManager.PrimaryVelocityActive ? CameraManager.FlatRotation * InputManager.PrimaryVelocity : PlayerManager.Forward;
        dodgeVoices.OrNull()?.Play();
        dodgeEffects.OrNull()?.Play();
        dodgeRotation = Quaternion.LookRotation(way.Normalized);
        PlayerManager.Vibration?.VibrateDodge(Vector3.Dot(Quaternion.Inverse(CameraManager.FlatRotation) * way, Vector3.Left));
        currentHits.Clear();
        (autoAimTurnToTarget, thing) = (false, null);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.AutoWalk);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.AttackTrigger);
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.DodgeStart);
        PlayerManager.AddState(PlayerState.Dodging);
    }

    /// <summary>Carries out the queued input, the dodge before the attack.</summary>
    private void OnDodgeEnds()
    {
        PlayerManager.RemoveState(PlayerState.Dodging);
        var (attack, dodge) = (queuedAttack, queuedDodge);
        if (dodge) Dodge();
        if (dodge && PlayerManager.InState(PlayerState.Dodging)) queuedAttack = attack;
        else if (attack) Attack();
    }

    private void OnDodgingChanged(PlayerState state, PlayerState previous)
    {
        if (previous.IsAny(PlayerState.Dodging)) nextDodge = Time.Now + dodgeCooldown;
    }
}
