namespace QuenbyCore.Platforms;

/// <summary>The store's window comes or goes.</summary>
public sealed class IGOEventT
{
    public IGOStateT State;
}
