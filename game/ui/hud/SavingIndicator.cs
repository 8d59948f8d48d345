using Engine;

/// <summary>
/// Shows that the game is being written to disk. Always appears completely, even if the write is short. After a failed write, it stays with
/// a message until a later one succeeds.
/// </summary>
public sealed class SavingIndicator : Component
{
    private const string Saving = "UI_SAVING", Unsaved = "UI_UNSAVED", Saved = "UI_SAVED";

    /// <summary>Duration in real seconds of the message that the game could be saved again after a failed attempt.</summary>
    private const double GoodNewsTime = 3.0;

    /// <summary>Tween that shows the indicator at 1 and hides it at 0.</summary>
    public TInterpolator interpolator = null!;

    public StaticTextLocalizer word = null!;

    /// <summary>Rotates the indicator's wheel during a write. The wheel stops if the write has failed.</summary>
    public Component wheel = null!;

    private bool forwardReached;
    private bool hasFailed;
    private float target;
    private double? goodNewsEnd;

    protected override void OnStart()
    {
        interpolator.OnStateChanged += OnStateChanged;
        SaveManager.OnDiskWrite += OnDiskWrite;
    }

    protected override void OnFrame()
    {
        if (goodNewsEnd is not { } end || Time.SinceStartPrecise < end) return;
        goodNewsEnd = null;
        SetTarget(0f);
    }

    private void OnDiskWrite(WriteState state)
    {
        goodNewsEnd = null;
        if (state == WriteState.WriteComplete && hasFailed)
        {
            Say(Saved, hasFailed: false);
            goodNewsEnd = Time.SinceStartPrecise + GoodNewsTime;
            return;
        }

        // The message of a failed write stays while the game tries again, because the new attempt may fail within one frame.
        if (state == WriteState.WriteStopped) Say(Unsaved, hasFailed: true);
        else if (state == WriteState.IsWriting && !hasFailed) Say(Saving, hasFailed: false);
        SetTarget(state == WriteState.WriteComplete ? 0f : 1f);
    }

    private void Say(string text, bool hasFailed)
    {
        word.Show(text);
        this.hasFailed = hasFailed;
        wheel.Enabled = !hasFailed;
    }

    private void SetTarget(float target)
    {
        this.target = target;
        if (target == 1f || forwardReached) interpolator.SetTarget(target);
    }

    private void OnStateChanged(TInterpolator mark, TInterpolatorState state)
    {
        forwardReached = state == TInterpolatorState.ForwardReached;
        if (forwardReached && target == 0f) mark.SetTarget(0f);
    }
}
