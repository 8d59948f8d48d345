using Engine;

/// <summary>Shows that something is loading.</summary>
public sealed class LoadingIndicator : Component
{
    /// <param name="target">1 shows it, 0 hides it.</param>
    public void DoFade(float target)
    {
    }
}
