namespace Vimbrel.Content;

/// <summary>Lowers all other sounds while a wave of darkness rolls towards the hero, until he is behind cover.</summary>
public sealed class StepBackForDarkness : StepBack
{
    public DarknessSpawner spawner = null!;

    /// <summary>
    /// Sound for the moment when the hero is safe from a wave of darkness, because he has reached cover or the wave has passed him.
    /// </summary>
    public ControlledAudioSource shelter = null!;

    protected override bool Lasts => Rolls(towardsHero: true);

    protected override void OnOver()
    {
        if (Rolls(towardsHero: false)) shelter.Play();
    }

    private bool Rolls(bool towardsHero)
    {
        // Uses a for loop, because enumerating a list through an interface allocates memory in each frame.
        for (var i = 0; i < spawner.Waves.Count; i++)
            if (spawner.Waves[i] is { CurrentState: Darkness.State.Moving } wave
                && (!towardsHero || wave.colliderController is { ThreatensPlayer: true })) return true;
        return false;
    }
}
