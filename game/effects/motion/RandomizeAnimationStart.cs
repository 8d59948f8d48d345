using Engine;

/// <summary>Begins its object's first animation somewhere in its middle, so that not all grass bows at once.</summary>
public sealed class RandomizeAnimationStart : Component
{
    protected override void OnStart()
    {
        if (Get<Animator>() is { } animator) animator.Play(animator.GetCurrentState(0).NameHash, 0, SharedRandom.Value);
    }
}
