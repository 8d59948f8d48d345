using System.Collections.Generic;

namespace Quenby.Launcher;

/// <summary>One entry of a game's or a news item's document. Its fields are named as the document's keys, and any may be missing.</summary>
public struct RawData
{
    public string? color;

    /// <summary>The folder below which all pictures, films and sounds of the entry lie.</summary>
    public string? uri;

    public string? logo;
    public string? background;

    /// <summary>Tells for whom the entry is, when a document has several.</summary>
    public string? tag;

    public string? thumbnail;

    /// <summary>The keys of its texts: header, body, footer.</summary>
    public List<string>? text;

    public string? icon;
    public string? link;
    public string? music;
    public string? youtube;
    public Particles? particles;

    /// <summary>The names of a game's news, which are their folders as well.</summary>
    public List<string>? children;
}
