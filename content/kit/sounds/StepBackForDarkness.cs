namespace Vimbrel.Content;

/// <summary>A wave of darkness that rolls towards the hero is heard above all else, until he stands behind something.</summary>
public sealed class StepBackForDarkness : StepBack
{
    public DarknessSpawner spawner = null!;

    /// <summary>The roar sinks as he reaches shelter, or has the wave behind him.</summary>
    public ControlledAudioSource shelter = null!;

    protected override bool Lasts => Rolls(towardsHero: true);

    protected override void OnOver()
    {
        if (Rolls(towardsHero: false)) shelter.Play();
    }

    private bool Rolls(bool towardsHero)
    {
        // By number: walking a list behind an interface makes garbage in each frame.
        for (var i = 0; i < spawner.Waves.Count; i++)
            if (spawner.Waves[i] is { CurrentState: Darkness.State.Moving } wave
                && (!towardsHero || wave.colliderController is { ThreatensPlayer: true })) return true;
        return false;
    }
}
