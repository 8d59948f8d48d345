using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Makes the sandbags above a menu page dip for a moment each time another row is selected.</summary>
public sealed class NodsWithRows : Component
{
    public MenuContainer page = null!;
    public Nodding[] bags = [];

    protected override void OnStart()
    {
        foreach (var item in page.ChildMenuComponents) item.Get<MenuComponent>()!.OnHighlightChanged += HandleHighlight;
    }

    private void HandleHighlight(MenuComponent row, bool highlighted)
    {
        if (!highlighted) return;
        foreach (var bag in bags) bag.Nod();
    }
}
