/*
 * Jump stores the arc and sets the Jumping state; each physics step then advances the progress and
 * places and turns the hero until Land clears the state and invokes the jump's callback. The
 * landing animation is triggered ahead of touchdown, so that it meets the ground in time. Loading
 * a save ends the jump without Land, hence without sound, dust or callback.
 */
using System;
using Engine;

/// <summary>Moves the hero along the arc of a jump. No other component moves him during this time.</summary>
public sealed class PlayerJump : Component
{
    /// <summary>Number of frames, at <see cref="FPS"/> per second, from the start of the landing animation to the ground.</summary>
    public const int LAND_FRAMES = 8;

    public const int FPS = 30;
    /// <summary>
    /// About 0.267 seconds. The cast prevents an integer division, which would give 0.
    /// </summary>
    public const float PRE_LAND_TIME = (float)LAND_FRAMES / FPS;

    public ControlledAudioSource? jumpAudioSource;
    public ControlledAudioSource? landAudioSource;
    public OneShotParticles? landParticlesTemplate;
    public DodgeTrail? dodgeTrailTemplate;
    public Transform? trailParent;

    private DodgeTrail? jumpTrail;
    private Jump jump;
    /// <summary>
    /// Progress along the arc from 0 to 1, not seconds; jump.speed is progress per second. At t =
    /// 0.25 and speed 0.5, 1.5 seconds remain.
    /// </summary>
    private float t;

    public void Jump(Jump jump)
    {
        if (!PlayerManager.CanJump) return;
        jumpAudioSource.OrNull()?.Play();
        FreeTrail();
        if (dodgeTrailTemplate.Exists()) jumpTrail = DodgeTrail.AddDodgeTrail(dodgeTrailTemplate, trailParent.OrNull() ?? Transform);
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.JumpStart);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.AutoWalk);
        PlayerManager.AddState(PlayerState.Jumping);
        this.jump = jump;
        t = 0f;
    }

    /// <summary>In seconds.</summary>
    public float RemainingTime() => (1f - t) / jump.speed;

    /// <summary>
    /// True once less than PRE_LAND_TIME remains: at speed 1, from a progress of about 0.733.
    /// </summary>
    public bool ShouldLand(float t) => t + jump.speed * PRE_LAND_TIME > 1f;

    protected override void OnStart()
    {
        SaveManager.OnPostLoad += OnPostLoad;
        if (landParticlesTemplate.Exists()) PoolManager.PreAllocate(landParticlesTemplate, 1);
    }

    protected override void OnDestroyed() => SaveManager.OnPostLoad -= OnPostLoad;

    protected override void OnPhysicsStep()
    {
        if (!PlayerManager.InState(PlayerState.Jumping)) return;
        var old = t;
        // Capped at 1, so that the last step ends exactly at the end of the arc.
        t = MathF.Min(t + jump.speed * Time.Delta, 1f);
        // Fires only in the step that crosses the threshold. The test for 0 covers jumps so short
        // that the threshold is passed from the start, such as speed 4, where 4 * 0.267 exceeds 1.
        if (ShouldLand(t) && (old == 0f || !ShouldLand(old))) PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.JumpEnd);
        PlayerManager.Position = jump.JumpLerp(t);
        var speed = PlayerManager.Movement?.movingTurnSpeed ?? 0f;
        PlayerManager.Rotation = Quaternion.RotateTowards(PlayerManager.Rotation, jump.playerRotation, speed * Time.Delta);
        if (t >= 1f) Land();
    }

    private void Land()
    {
        FreeTrail();
        PlayerManager.RemoveState(PlayerState.Jumping);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.AutoWalk);
        landAudioSource.OrNull()?.Play();
        if (landParticlesTemplate.Exists() && PoolManager.Allocate(landParticlesTemplate, PlayerManager.Position) is { } dust) dust.Play();
        // Called last, because the callback may start the next jump.
        jump.InvokeCallback();
    }

    /// <summary>Ends a running jump, because saves always place the hero on the ground.</summary>
    private void OnPostLoad()
    {
        // Clears pending triggers, so that no jump animation starts after loading.
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.JumpEnd);
        PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.JumpStart);
        PlayerManager.RemoveState(PlayerState.Jumping);
        FreeTrail();
    }

    private void FreeTrail()
    {
        if (jumpTrail.Exists()) PoolManager.Free(jumpTrail);
        // Forgets the trail, so that it can't be returned to the pool twice.
        jumpTrail = null;
    }
}
