namespace Engine;

/// <summary>How a source grows quieter between its minimum and its maximum distance.</summary>
public enum AudioRolloff
{
    Logarithmic = 0,
    Linear = 1,
}
