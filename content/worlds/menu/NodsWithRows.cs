using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>The sandbags that hold up a page feel each step of the selection.</summary>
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
