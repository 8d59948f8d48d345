namespace Engine;

/// <summary>How the volume of a source decreases between its minimum and maximum distance.</summary>
public enum AudioRolloff
{
    Logarithmic = 0,
    Linear = 1,
}
