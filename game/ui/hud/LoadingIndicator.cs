using Engine;

public sealed class LoadingIndicator : Component
{
    /// <summary>Tween that shows the indicator at 1 and hides it at 0.</summary>
    public TInterpolator? interpolator;

    public enum Fade
    {
        ToTransparent = 0,
        ToOpaque = 1,
    }

    /// <param name="target">1 to show the indicator, 0 to hide it.</param>
    public void DoFade(float target) => interpolator.OrNull()?.SetTarget(target);

    public void DoFade(Fade fade) => DoFade((float)fade);

    protected override void OnReset() => interpolator ??= Get<TInterpolator>();
}
