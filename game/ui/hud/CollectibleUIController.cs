using Engine;

/// <summary>Shows the memories that the hero finds.</summary>
public sealed class CollectibleUIController : Component
{
    public void ShowLargeUI(bool active)
    {
    }
}
