using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Draws a trail while an animator is in a certain state. The trail can be limited to the time between two animation events of this state.
/// </summary>
public sealed class AnimationTrailCreator : Component
{
    public VisualTrail animationTrailTemplate = null!;
    public Transform pivot = null!;
    public Transform end = null!;
    public Animator animator = null!;
    public string animatorState = "";
    public bool useAnimationEvents;
    public float fadeOutDuration;

    private VisualTrail? currentTrail;
    private bool inAnimatorState;

    /// <summary>Called by the animation clip. Shows the trail, or hides it at 0.</summary>
    public void TrailAnimationEventHandler(int enable)
    {
        if (!useAnimationEvents || !inAnimatorState) return;
        if (enable != 0) Show();
        else Hide();
    }

    protected override void OnCreated()
    {
        animator.AddStateEnterListener(animatorState, HandleEnter);
        animator.AddStateExitListener(animatorState, HandleExit);
    }

    protected override void OnStart() => PoolManager.PreAllocate(animationTrailTemplate, 1);

    // Ends the trail, because the end of the animator state isn't reported if the object returns to the pool.
    protected override void OnDisabled() => HandleExit();

    private void HandleEnter()
    {
        if (!useAnimationEvents) Show();
        inAnimatorState = true;
    }

    private void HandleExit()
    {
        Hide();
        inAnimatorState = false;
    }

    private void Show()
    {
        if (currentTrail is not null) return;
        currentTrail = PoolManager.Allocate(animationTrailTemplate);
        if (currentTrail is null) return;
        (currentTrail.targetPivot, currentTrail.targetEnd) = (pivot, end);
        currentTrail.Activate();
    }

    private void Hide()
    {
        currentTrail.OrNull()?.Deactivate(fadeOutDuration, tempParent: null);
        currentTrail = null;
    }
}
