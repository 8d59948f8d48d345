using System;

namespace Engine;

/// <summary>Opens addresses in the player's browser or shop. The links are downloaded, so nothing else may be run through them.</summary>
public static class Addresses
{
    /// <summary>False, and an error in the log, for anything but http, https and the shops' own addresses.</summary>
    public static bool Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "itms-apps" or "itms" or "market")
            return GameLoop.Host.OpenAddress(uri!.AbsoluteUri);
        EngineLog.Error($"The address \"{address}\" is not opened: it leads neither to a web page nor to a shop.");
        return false;
    }
}
