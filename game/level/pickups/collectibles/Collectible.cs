using System;
using Engine;

/// <summary>The album's entry for a picture that the hero can find.</summary>
[Serializable]
public sealed class Collectible
{
    public CollectibleType linkedType;
    public Localization LOCALIZATION_title;

    /// <summary>The picture's title as levels of older versions store it.</summary>
    public LocalizationID title;

    public Localization LOCALIZATION_description;
    public LocalizationID description;
    public Sprite? sprite;
}
