using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.State;

/// <summary>Makes the hero walk along a curved line. His speed depends on how much of the line he has already covered.</summary>
public sealed class PlayerBezierRoutePingable : NpcBezierRoutePingable, IPlayerOrder
{
    public ExtendedCurve moveSpeed = new(
        new Curve(new CurveKey(0f, 0.4f), new CurveKey(0.2f, 1f), new CurveKey(0.8f, 1f), new CurveKey(1f, 0.4f)),
        QuenbyCore.Utility.ExtendedCurve.AnimationCurveSettings.StretchTime);

    /// <summary>Triggered when the hero can't start the walk.</summary>
    public BehaviourTriggerCollection onRefused = new("On Refused");

    /// <summary>
    /// Whether the hero walks the line backwards. Not saved, because a requested walk starts or is refused within two seconds.
    /// </summary>
    private bool isWayBack;

    public PlayerBezierRoutePingable() => (rotationCatchUpSpeed, useNpcWalkOvershootTime) = (800f, false);

    public override IEnumerable<IActivationNode> Receivers => base.Receivers.Concat(onRefused.Receivers);
    public bool CanBegin => PlayerManager.CanAutoWalk;

    public override void StartForward() => Ask(isWayBack: false);
    public override void StartReverse() => Ask(isWayBack: true);

    public void Begin(float from)
    {
        PlayerManager.AddState(PlayerState.BezierWalking);
        if (isWayBack) base.StartReverse();
        else base.StartForward();
    }

    public void Refuse() => onRefused.Invoke(this, true, 0f);

    public override void Stop()
    {
        PlayerManager.RemoveState(PlayerState.BezierWalking);
        base.Stop();
    }

    protected override void OnReset() => bezierLine = GetInChildren<BezierLine>();

    protected override void OnStart()
    {
        bezierLine ??= GetInChildren<BezierLine>();
        npcWalk ??= PlayerManager.AnimationWalk;
        base.OnStart();
        overshootTime = 0f;
    }

    protected override void AnimatorMove(Animator animator)
    {
        if (state > RouteState.Stopped) PlayerManager.Movement?.ForceSpeed(moveSpeed.Get(Math.Clamp(t, 0f, 1f)));
        base.AnimatorMove(animator);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        if (state is RouteState.MovingForward or RouteState.MovingBackwards) PlayerManager.RestoreState(PlayerState.BezierWalking);
    }

    private void Ask(bool isWayBack)
    {
        this.isWayBack = isWayBack;
        PlayerManager.Orders?.Give(this);
    }
}
