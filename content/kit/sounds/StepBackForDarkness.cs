namespace Vimbrel.Content;

/// <summary>A wave of darkness that rolls towards the hero is heard above all else, until he stands behind something.</summary>
public sealed class StepBackForDarkness : StepBack
{
    public DarknessSpawner spawner = null!;

    protected override bool Lasts
    {
        get
        {
            // By number: walking a list behind an interface makes garbage in each frame.
            for (var i = 0; i < spawner.Waves.Count; i++)
                if (spawner.Waves[i] is { CurrentState: Darkness.State.Moving, colliderController.ThreatensPlayer: true }) return true;
            return false;
        }
    }
}
