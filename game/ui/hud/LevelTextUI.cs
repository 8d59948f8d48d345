using Engine;

/// <summary>Shows a level's name.</summary>
public sealed class LevelTextUI : Component
{
    public void ShowName()
    {
    }

    public void ShowName(float duration)
    {
    }
}
