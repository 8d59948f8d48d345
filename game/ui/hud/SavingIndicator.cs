using Engine;

/// <summary>
/// Shows that the game is being written. A short write shows it, too: it appears as a whole before it goes. After one that has failed it
/// stays and says so, until a later one has worked.
/// </summary>
public sealed class SavingIndicator : Component
{
    private const string Saving = "UI_SAVING", Unsaved = "UI_UNSAVED", Saved = "UI_SAVED";

    /// <summary>Real seconds for whoever has waited for it.</summary>
    private const double GoodNewsTime = 3.0;

    /// <summary>1 shows the mark.</summary>
    public TInterpolator interpolator = null!;

    public StaticTextLocalizer word = null!;

    /// <summary>Moves while there is hope.</summary>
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

        // Another try isn't worth a word: some fail within a frame.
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
