using Engine;

namespace Vimbrel.Content;

/// <summary>Lets a figure do one thing from its animator's repertoire, over and over.</summary>
public sealed class Posing : Component
{
    public Animator animator = null!;
    public string state = "";

    /// <summary>A switch of the animator that keeps it at it, if it needs one.</summary>
    public string holds = "";

    protected override void OnEnabled()
    {
        if (holds.Length > 0) animator.SetBool(NameHash.Of(holds), true);
        animator.Play(NameHash.Of(state));
    }
}
