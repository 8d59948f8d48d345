using Engine;

/// <summary>Plays the hero's footsteps.</summary>
public sealed partial class PlayerMovement
{
    public EnumSoundCollection[] footstepSounds = [];

    /// <summary>The hero's feet, by the numbers that the animation clips use for them.</summary>
    public Transform[] feet = [];

    /// <summary>Called by the animation clips when a foot touches the ground.</summary>
    public void StepHandler(int foot)
    {
        if ((uint)foot >= (uint)feet.Length || !feet[foot].Exists() || !GroundRay(feet[foot].Position, out var ground)) return;
        if (ground.Collider.Get<Substance>() is { } substance) PlaySubstanceSound(substance.substance);
    }

    public void PlaySubstanceSound(SubstanceType substanceType)
    {
        foreach (var sound in footstepSounds)
            if (sound.substanceType == substanceType) sound.audioSource.OrNull()?.Play();
    }
}
