namespace QuenbyCore.Assets;

/// <summary>Whether a scene loads beside the game. Only that is used.</summary>
public enum LoadMode
{
    Blocking = 0,
    Async = 1,
}
