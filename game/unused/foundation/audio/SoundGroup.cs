/// <summary>The kinds of sound that have a volume of their own.</summary>
public enum SoundGroup
{
    Effect = 0,
    Dialogue = 1,
    Music = 2,
}
