namespace QuenbyCore.Platforms;

/// <summary>Whether the store's overlay is shown over the game.</summary>
public enum IGOStateT
{
    UP = 0,
    DOWN = 1,
}
