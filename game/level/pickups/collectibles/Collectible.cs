using System;
using Engine;

/// <summary>One of the pictures, as the hero's album shows it.</summary>
[Serializable]
public sealed class Collectible
{
    public CollectibleType linkedType;
    public Localization LOCALIZATION_title;

    /// <summary>The older form of the title.</summary>
    public LocalizationID title;

    public Localization LOCALIZATION_description;
    public LocalizationID description;
    public Sprite? sprite;
}
