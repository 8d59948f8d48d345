using QuenbyCore.Identifiable;

/// <summary>Lets the hero use an object only while activated.</summary>
public sealed class UseActivatable : ActivatableStateBehaviour
{
    public Useable interactable = null!;

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled) => interactable.CanBeUsed = enabled;
}
