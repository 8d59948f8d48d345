using Engine;

/// <summary>Opens the pause menu by a tap.</summary>
public sealed class MenuButton : Component
{
    public void ActivateMenu() => IngameUIManager.PauseMenu?.ActivateMenu();
}
