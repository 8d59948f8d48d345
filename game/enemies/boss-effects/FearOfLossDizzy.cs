using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Stars that circle above an enemy while he is dizzy, and then fade out together.</summary>
public sealed class FearOfLossDizzy : Component
{
    public const string DizzyState = "Dizzy";

    public ControlledAnimator animator = null!;

    /// <summary>Name of the animator state in which the enemy is dizzy.</summary>
    public string animatorState = DizzyState;

    public TInterpolator interpolator = null!;

    /// <summary>The stars. Each one has the trail with the same index.</summary>
    public MeshRenderer[] starRenderers = [];
    public TrailRenderer[] trailRenderers = [];

    protected override void OnStart()
    {
        interpolator.OnStateChanged += HandleInterpolatorStateChanged;
        animator.AddStateEnterListener(animatorState, HandleDizzyEnter);
        animator.AddStateExitListener(animatorState, HandleDizzyExit);
    }

    /// <summary>Hides the stars of an enemy that returns to its pool while he is dizzy.</summary>
    protected override void OnDisabled()
    {
        interpolator.OrNull()?.SetT(0f);
        Show(false);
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
        {
            if (starRenderers[i].Exists()) starRenderers[i].Enabled = isShown;
            if (trailRenderers[i].Exists()) trailRenderers[i].Enabled = isShown;
        }
    }
}
