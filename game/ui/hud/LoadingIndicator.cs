using Engine;

/// <summary>Shows that something is loading.</summary>
public sealed class LoadingIndicator : Component
{
    /// <summary>1 shows the mark.</summary>
    public TInterpolator? interpolator;

    public enum Fade
    {
        ToTransparent = 0,
        ToOpaque = 1,
    }

    /// <param name="target">1 shows it, 0 hides it.</param>
    public void DoFade(float target) => interpolator.OrNull()?.SetTarget(target);

    public void DoFade(Fade fade) => DoFade((float)fade);

    protected override void OnReset() => interpolator ??= Get<TInterpolator>();
}
