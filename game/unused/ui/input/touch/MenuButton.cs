using Engine;

/// <summary>Opens the pause menu when the button is tapped.</summary>
public sealed class MenuButton : Component
{
    public void ActivateMenu() => IngameUIManager.PauseMenu?.ActivateMenu();
}
