namespace QuenbyCore.Assets;

/// <summary>Whether the game stands still until a scene is open, or plays on while it loads.</summary>
public enum LoadMode
{
    Blocking = 0,
    Async = 1,
}
