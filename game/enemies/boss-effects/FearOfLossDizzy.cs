using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Stars that circle around the boss's head while he is dizzy, and then fade out together.</summary>
public sealed class FearOfLossDizzy : Component
{
    public const string DizzyState = "Dizzy";

    public ControlledAnimator animator = null!;
    public TInterpolator interpolator = null!;

    /// <summary>The stars. Each one has the trail with the same index.</summary>
    public MeshRenderer[] starRenderers = [];
    public TrailRenderer[] trailRenderers = [];

    protected override void OnStart()
    {
        interpolator.OnStateChanged += HandleInterpolatorStateChanged;
        animator.AddStateEnterListener(DizzyState, HandleDizzyEnter);
        animator.AddStateExitListener(DizzyState, HandleDizzyExit);
    }

    private void HandleDizzyEnter()
    {
        Show(true);
        interpolator.SetTarget(1f);
    }

    private void HandleDizzyExit() => interpolator.SetTarget(0f);

    private void HandleInterpolatorStateChanged(TInterpolator sender, TInterpolatorState state)
    {
        if (state == TInterpolatorState.BackwardsReached) Show(false);
    }

    private void Show(bool isShown)
    {
        for (var i = 0; i < Math.Min(starRenderers.Length, trailRenderers.Length); i++)
            starRenderers[i].Enabled = trailRenderers[i].Enabled = isShown;
    }
}
