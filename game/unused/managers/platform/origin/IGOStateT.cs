namespace QuenbyCore.Platforms;

/// <summary>Whether the store's window lies over the game.</summary>
public enum IGOStateT
{
    UP = 0,
    DOWN = 1,
}
