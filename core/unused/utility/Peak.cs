namespace QuenbyCore.Utility;

/// <summary>A loud moment: when, in seconds, and how loud.</summary>
public readonly struct Peak(float time, float value)
{
    public readonly float time = time;
    public readonly float value = value;
}
