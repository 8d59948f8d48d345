namespace Vimbrel.Content.W03;

/// <summary>Shows the player that he can't light a lamp yet: the sword bounces off, and the lamp flares up only for a moment.</summary>
public sealed class SleepingLamp : HardTarget
{
    public NightLamp lamp = null!;

    protected override bool Repel()
    {
        if (lamp.isLit || lamp.wick is { isActive: true }) return false;
        lamp.Flare();
        return true;
    }
}
