using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Shows the waiting knight if there is a saved game, otherwise only his scarf, which hangs out of the shoe box.</summary>
public sealed class WhoWaits : Component
{
    public SceneObject knight = null!;
    public SceneObject scarf = null!;

    public void Look()
    {
        var isWaiting = SceneManager.QueuedEntryPoint is not null;
        knight.SetActive(isWaiting);
        scarf.SetActive(!isWaiting);
    }
}
