/*
 * Holds the details of one commit in serialized fields that are set by the full constructor or by
 * deserialization and are exposed read-only.
 */
using System;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Versioning;

/// <summary>The commit from which a build was made.</summary>
[Serializable]
public sealed class Revision
{
    [Serialized] private string? identifier;
    [Serialized] private string? index;
    [Serialized] private string? shortIdentifier;
    /// <summary>
    /// EngineDateTime converts implicitly from and to DateTime; the constructor and the Date
    /// property rely on this.
    /// </summary>
    [Serialized] private EngineDateTime date;
    [Serialized] private string? author;
    [Serialized] private string? message;

    /// <summary>Used by deserialization.</summary>
    public Revision()
    {
    }

    public Revision(string? identifier, string? index, string? shortIdentifier, DateTime date, string? author, string? message)
    {
        this.identifier = identifier;
        this.index = index;
        this.shortIdentifier = shortIdentifier;
        this.date = date;
        this.author = author;
        this.message = message;
    }

    public string? Identifier => identifier;

    public string? Index => index;

    public string? ShortIdentifier => shortIdentifier;
    public DateTime Date => date;
    public string? Author => author;
    public string? Message => message;

    /// <summary>
    /// Leaves out the short identifier. A null string leaves its line blank, so the date is on the
    /// third line as long as the values before it contain no line breaks.
    /// </summary>
    public override string ToString() => $"{identifier}\r\n{index}\r\n{date.ToString(EngineDateTime.TIME_FORMAT)}\r\n{author}\r\n{message}";
}
