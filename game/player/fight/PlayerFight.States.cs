using System;
using Engine;

/// <summary>Reacts to the hero's animator.</summary>
public sealed partial class PlayerFight
{
    /// <summary>
    /// x: progress of the attack's animation (0 to 1) at which the sword starts to swing. The same number is also used as the delay of the
    /// first hit in seconds. y: duration of the swing in seconds.
    /// </summary>
    public Vector2 attack01Time = new(0.35f, 0.22f);

    public Vector2 attack02Time = new(0.14f, 0.28f);
    public Vector2 attack03Time = new(0.21f, 0.28f);
    public Vector2 attack04Time = new(0.1f, 0.3f);

    public ControlledAudioSource? lightSwingSounds;
    public ControlledAudioSource? hardSwingSounds;
    public ControlledAudioSource? specialAttackSwingSounds;
    public ControlledAudioSource? specialAttackChargeReadySound;
    public ControlledAudioSequence? specialAttackChargeSounds;

    /// <summary>Called by the attack animations when the sword starts to swing.</summary>
    public void AttackSoundAnimationHandler(int state)
    {
        switch (state)
        {
            case 1 or 2: lightSwingSounds.OrNull()?.Play(); break;
            case 3: hardSwingSounds.OrNull()?.Play(); break;
            case 4: specialAttackSwingSounds.OrNull()?.Play(); break;
            case 5 when specialAttackChargeSounds is { IsDestroyed: false, IsPlaying: false } sounds: sounds.Play(0); break;
        }
    }

    private void Register()
    {
        PlayerManager.SubscribeStateHandler(OnDodgingChanged, PlayerState.Dodging);
        PlayerManager.AddStateEnterListener("Attack", OnAttackBegins);
        PlayerManager.AddStateExitListener("Attack", OnAttackEnds);
        PlayerManager.AddStateEnterListener("AttackFinal", OnFinalAttackBegins);
        PlayerManager.AddStateExitListener("AttackFinal", static () => CameraManager.CameraController?.StopFinalAttackZoom());
        PlayerManager.AddStateEnterListener("ChargeAttackReady", OnChargeBegins);
        PlayerManager.AddStateExitListener("ChargeAttackReady", OnChargeEnds);
        PlayerManager.AddStateEnterListener("ChargeAttack", OnSpinBegins);
        PlayerManager.AddStateEnterListener("Repelled", () => IsRepelling = true);
        PlayerManager.AddStateExitListener("Repelled", () => IsRepelling = false);
        PlayerManager.AddStateExitListener("Dodge", OnDodgeEnds);
        PlayerManager.AddStateMachineExitListener("Fight", OnFightEnds);
        if (PlayerManager.ControlledAnimator is { } animator)
        {
            animator.AddStateNormalizedTimeListener("Attack01", attack01Time.x, (_, _) => RaycastAttack(1));
            animator.AddStateNormalizedTimeListener("Attack02", attack02Time.x, (_, _) => RaycastAttack(2));
            animator.AddStateNormalizedTimeListener("AttackFinal", attack03Time.x, (_, _) => RaycastAttack(3));
            animator.AddStateNormalizedTimeListener("ChargeAttack", attack04Time.x, (_, _) => RaycastAttack(4));
            animator.AddStateNormalizedTimeListener("Dodge", queuePossibleNormalizedTime, (_, _) => CanQueueInput = true);
        }

        SaveManager.OnPreLoad += OnPreLoad;
    }

    /// <summary>Called when any attack except the spin attack begins.</summary>
    private void OnAttackBegins()
    {
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.AutoWalk);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.Repelled);
        finalAttackEngaged = chargeAttackEngaged = false;
        currentAttackEvents++;
        PlayerManager.Vibration?.VibrateAttack();
        if (!PlayerManager.CanAttack) return;
        PlayerManager.AddState(PlayerState.Attacking);
        onBeginAttack.Invoke();
    }

    private void OnFinalAttackBegins()
    {
        finalAttackEngaged = true;
        PlayerManager.Vibration?.VibrateFinalAttack();
    }

    /// <summary>Called when an attack ends. The next attack may have begun already, because the animations overlap.</summary>
    private void OnAttackEnds()
    {
        currentAttackEvents = Math.Max(currentAttackEvents - 1, 0);
        if (currentAttackEvents > 0) return;
        autoAimTurnToTarget = false;
        PlayerManager.RemoveState(PlayerState.Attacking);
    }

    private void OnChargeBegins()
    {
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.BreakChargeAttack);
        chargeUpPointEvent = Time.Now;
    }

    private void OnChargeEnds()
    {
        specialAttackChargeSounds.OrNull()?.Stop();
        CameraManager.CameraController?.StopSpinChargeZoom(true);
    }

    private void OnSpinBegins()
    {
        chargeAttackEngaged = true;
        PlayerManager.Vibration?.VibrateSwordSpinAttack();
    }

    private void OnFightEnds()
    {
        specialAttackChargeSounds.OrNull()?.Stop();
        chargeUpPointEvent = float.PositiveInfinity;
        CanSpecialAttack = false;
        currentAttackEvents = 0;
        autoAimTurnToTarget = chargeAttackEngaged = false;
        PlayerManager.RemoveState(PlayerState.Attacking);
        onEndAttack.Invoke();
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.AttackTrigger);
        PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.AttackPressed, false);
    }
}
