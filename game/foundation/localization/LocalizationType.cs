using System;

/// <summary>What kind of thing a text id stands for.</summary>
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
