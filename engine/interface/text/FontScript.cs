namespace Engine;

/// <summary>The scripts that the engine brings fonts for.</summary>
public enum FontScript
{
    Latin,
    Cyrillic,
    Arabic,
    Chinese,
    Japanese,
    Korean,
}
