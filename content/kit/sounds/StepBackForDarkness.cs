namespace Vimbrel.Content;

/// <summary>A wave of darkness that rolls towards the hero is heard above all else, until he stands behind something.</summary>
public sealed class StepBackForDarkness : StepBack
{
    public DarknessSpawner spawner = null!;

    protected override bool Lasts
    {
        get
        {
            foreach (var wave in spawner.Waves)
                if (wave.CurrentState == Darkness.State.Moving && wave.colliderController is { ThreatensPlayer: true }) return true;
            return false;
        }
    }
}
