using Engine;

namespace Vimbrel.Content;

/// <summary>Keeps a figure in one state of its animator.</summary>
public sealed class Posing : Component
{
    public Animator animator = null!;
    public string state = "";

    /// <summary>Name of an animator parameter that must be true to stay in the state; empty if there is none.</summary>
    public string holds = "";

    protected override void OnEnabled()
    {
        if (holds.Length > 0) animator.SetBool(NameHash.Of(holds), true);
        animator.Play(NameHash.Of(state));
    }
}
