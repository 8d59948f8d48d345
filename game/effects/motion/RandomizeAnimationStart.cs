using Engine;

/// <summary>Starts its object's first animation at a random point, so that grass, for example, doesn't move in sync.</summary>
public sealed class RandomizeAnimationStart : Component
{
    protected override void OnStart()
    {
        if (Get<Animator>() is { } animator) animator.Play(animator.GetCurrentState(0).NameHash, 0, SharedRandom.Value);
    }
}
