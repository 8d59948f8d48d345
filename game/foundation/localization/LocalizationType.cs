using System;

/// <summary>The type of value that a text id refers to.</summary>
[Flags]
public enum LocalizationType
{
    None = 0,
    Text = 1,
    ClosedCaption = 2,
    Bool = 4,
    Texture = 8,
    Audio = 16,
    Song = 32,
    Any = -1,
}
