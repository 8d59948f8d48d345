using Engine;

/// <summary>Darts, and what is pressed during one.</summary>
public sealed partial class PlayerFight
{
    /// <summary>Without the stick he darts ahead.</summary>
    public bool canDodgeWithoutMoving = true;

    /// <summary>Seconds from one dart's end to the next one.</summary>
    public float dodgeCooldown;

    /// <summary>Degrees a second.</summary>
    public float dodgeRotationSpeed = 900f;

    /// <summary>From this part of a dart on, a press waits for its end.</summary>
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
            // It would cut off a blow that was pressed before it.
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

    /// <summary>His clip is over. What was pressed meanwhile comes now, the dart first if both were.</summary>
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
