namespace Engine;

/// <summary>The writing systems for which the engine has fonts.</summary>
public enum FontScript
{
    Latin,
    Cyrillic,
    Arabic,
    Chinese,
    Japanese,
    Korean,
}
