namespace QuenbyCore.Assets;

/// <summary>Whether the game waits until a scene is open or continues while it loads.</summary>
public enum LoadMode
{
    Blocking = 0,
    Async = 1,
}
