using System;

namespace Quenby.Launcher;

public interface ILinkParser
{
    /// <summary>Returns the type of a link, the name of its icon, and an action that opens the link.</summary>
    (LinkType Type, string Icon, Action Open) Parse(string? uri);
}
