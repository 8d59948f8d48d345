/// <summary>
/// The values index SoundManager's volume array, so they must run from 0 without gaps.
/// </summary>
public enum SoundGroup
{
    Effect = 0,
    Dialogue = 1,
    Music = 2,
}
