using Engine;
using Quenby.Launcher;

/// <summary>Opens links as the launcher does: pages and shops only.</summary>
public sealed class VimbrelLauncherLinkParser : DefaultLinkParser
{
    public override void Open(string uri) => Addresses.Open(uri);
}
