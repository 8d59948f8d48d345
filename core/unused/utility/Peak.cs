namespace QuenbyCore.Utility;

/// <summary>A peak in an audio signal: its time in seconds and its loudness.</summary>
public readonly struct Peak(float time, float value)
{
    public readonly float time = time;
    public readonly float value = value;
}
