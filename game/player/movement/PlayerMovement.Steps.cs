using Engine;

/// <summary>How his steps sound.</summary>
public sealed partial class PlayerMovement
{
    public EnumSoundCollection[] footstepSounds = [];

    /// <summary>By the numbers by which his clips call them.</summary>
    public Transform[] feet = [];

    /// <summary>Called by his clips whenever a foot comes down.</summary>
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
