/*
 * Waits a random time while the hero is idle, then picks an animation and triggers it through the
 * animator's parameters. OnFrame runs the timer and calls Prepare, which starts the animation at
 * once if the sword is where it must be. Otherwise Prepare has the sword moved, and the listeners
 * registered in OnStart call OnSwordMoved halfway through that movement to start the animation.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Plays idle animations when the hero has stood still for a while. Some need the sword in his hand, others a free hand.</summary>
public sealed class PlayerIdleAnimations : Component
{
    public float idleMinDelay = 5f;
    public float idleMaxDelay = 8f;
    public int idleStateCount = 3;
    public int[] idleAnimationsUnsheathed = [];
    public int[] idleAnimationsSheathed = [];

    /// <summary>
    /// The sword movement that the chosen animation is waiting for, or None.
    /// </summary>
    private SheathWaitState waitState;
    private float nextIdle = float.PositiveInfinity;
    private int idleState;
    private bool isIdle;

    public enum SheathWaitState
    {
        None = 0,
        Sheath = 1,
        Unsheath = 2,
    }

    protected override void OnCreated() => idleState = SharedRandom.Range(0, idleStateCount);

    protected override void OnStart()
    {
        isIdle = PlayerManager.IsIdle;
        if (isIdle) Wait();
        PlayerManager.ControlledAnimator?.AddStateNormalizedTimeListener("SwordUnsheathed", 0.5f,
            (_, _) => OnSwordMoved(SheathWaitState.Unsheath));
        PlayerManager.ControlledAnimator?.AddStateNormalizedTimeListener("SwordSheathed", 0.5f,
            (_, _) => OnSwordMoved(SheathWaitState.Sheath));
    }

    protected override void OnFrame()
    {
        if (PlayerManager.IsIdle != isIdle)
        {
            isIdle = !isIdle;
            PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.IdleExit, !isIdle);
            // A trigger stays set until a transition uses it, so one left over could start an idle
            // animation later.
            if (!isIdle) PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.IdleEnter);
            waitState = SheathWaitState.None;
            if (isIdle) Wait();
            else nextIdle = float.PositiveInfinity;
        }

        if (Time.Now < nextIdle) return;
        Prepare();
        Wait();
    }

    private void Wait() => nextIdle = Time.Now + SharedRandom.Range(idleMinDelay, idleMaxDelay);

    private void Prepare()
    {
        if (PlayerManager.Sword is not { } sword) return;
        if (sword.Visible) idleState = MathUtility.UniqueRandom(idleState, idleStateCount);
        else if (idleAnimationsSheathed.Length > 0) idleState = RandomUtility.GetRandom(idleAnimationsSheathed);

        var isSheathed = sword.Sheathed || !sword.Visible;
        // For example, if state 2 is only in the unsheathed list and the sword is sheathed, the
        // sword is drawn first and waitState becomes Unsheath.
        if (Array.IndexOf(isSheathed ? idleAnimationsSheathed : idleAnimationsUnsheathed, idleState) >= 0)
        {
            Begin();
            return;
        }

        waitState = isSheathed ? SheathWaitState.Unsheath : SheathWaitState.Sheath;
        sword.SetSheath(!isSheathed);
    }

    private void OnSwordMoved(SheathWaitState moved)
    {
        // Sword movements with no animation waiting for them end here, because waitState is then
        // None.
        if (waitState != moved) return;
        Wait();
        Begin();
    }

    private void Begin()
    {
        waitState = SheathWaitState.None;
        PlayerManager.Parameters?.SetInt(PlayerAnimatorParameter.IdleState, idleState);
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.IdleEnter);
    }
}
