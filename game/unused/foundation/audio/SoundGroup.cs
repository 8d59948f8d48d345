/// <summary>Types of sound with separate volumes.</summary>
public enum SoundGroup
{
    Effect = 0,
    Dialogue = 1,
    Music = 2,
}
