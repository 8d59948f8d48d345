using System;

namespace Quenby.Launcher;

public interface ILinkParser
{
    /// <summary>Tells what a link leads to, the name of the icon for it, and how it is opened. Nothing is opened yet.</summary>
    (LinkType Type, string Icon, Action Open) Parse(string? uri);
}
