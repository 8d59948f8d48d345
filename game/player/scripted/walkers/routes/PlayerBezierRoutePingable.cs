using System;
using Engine;
using QuenbyCore.State;

/// <summary>Leads the hero along a smooth line; the curve says how fast he walks where.</summary>
public sealed class PlayerBezierRoutePingable : NpcBezierRoutePingable
{
    public ExtendedCurve moveSpeed = new(
        new Curve(new CurveKey(0f, 0.4f), new CurveKey(0.2f, 1f), new CurveKey(0.8f, 1f), new CurveKey(1f, 0.4f)),
        QuenbyCore.Utility.ExtendedCurve.AnimationCurveSettings.StretchTime);

    public PlayerBezierRoutePingable() => (rotationCatchUpSpeed, useNpcWalkOvershootTime) = (800f, false);

    public override void StartForward()
    {
        if (TakeHero()) base.StartForward();
    }

    public override void StartReverse()
    {
        if (TakeHero()) base.StartReverse();
    }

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
        if (state is RouteState.MovingForward or RouteState.MovingBackwards) PlayerManager.AddState(PlayerState.BezierWalking);
    }

    private static bool TakeHero()
    {
        if (!PlayerManager.CanAutoWalk) return false;
        PlayerManager.AddState(PlayerState.BezierWalking);
        return true;
    }
}
