using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>With a saved game the knight waits before the gap; without one only his scarf hangs out of the box.</summary>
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
