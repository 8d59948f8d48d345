using System.Collections.Generic;

namespace Quenby.Launcher;

/// <summary>An entry in the document of a game or news item. The fields are named like its keys, and all optional.</summary>
public struct RawData
{
    public string? color;

    /// <summary>The folder that contains all images, videos and sounds of the entry.</summary>
    public string? uri;

    public string? logo;
    public string? background;

    /// <summary>Identifies the build for which the entry is meant, if a document contains entries for several builds.</summary>
    public string? tag;

    public string? thumbnail;

    /// <summary>The keys of the entry's texts: header, body and footer.</summary>
    public List<string>? text;

    public string? icon;
    public string? link;
    public string? music;
    public string? youtube;
    public Particles? particles;

    /// <summary>The names of a game's news items, which are also their folders.</summary>
    public List<string>? children;
}
