namespace QuenbyCore.Platforms;

/// <summary>Reports that the store's overlay was opened or closed.</summary>
public sealed class IGOEventT
{
    public IGOStateT State;
}
