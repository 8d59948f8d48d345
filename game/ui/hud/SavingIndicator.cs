using Engine;

/// <summary>Shows that the game is being written. A short write shows it, too: it appears as a whole before it goes.</summary>
public sealed class SavingIndicator : Component
{
    /// <summary>1 shows the mark.</summary>
    public TInterpolator interpolator = null!;

    private bool forwardReached;
    private float target;

    protected override void OnStart()
    {
        interpolator.OnStateChanged += OnStateChanged;
        SaveManager.OnDiskWrite += OnDiskWrite;
    }

    private void OnDiskWrite(WriteState state)
    {
        target = state is WriteState.WriteComplete or WriteState.WriteStopped ? 0f : 1f;
        if (target == 1f || forwardReached) interpolator.SetTarget(target);
    }

    private void OnStateChanged(TInterpolator mark, TInterpolatorState state)
    {
        forwardReached = state == TInterpolatorState.ForwardReached;
        if (forwardReached && target == 0f) mark.SetTarget(0f);
    }
}
