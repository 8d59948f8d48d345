using Engine;
using Quenby.Launcher;

/// <summary>Opens only links to web pages and stores, like the launcher itself.</summary>
public sealed class VimbrelLauncherLinkParser : DefaultLinkParser
{
    public override void Open(string uri) => Addresses.Open(uri);
}
