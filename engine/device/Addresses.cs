using System;

namespace Engine;

/// <summary>
/// Opens links in the player's browser or app store. The links come from downloaded data, so all other kinds of addresses are rejected,
/// because they could run programs.
/// </summary>
public static class Addresses
{
    /// <summary>Opens an http, https or app store address. For any other, logs an error and returns false.</summary>
    public static bool Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "itms-apps" or "itms" or "market")
            return GameLoop.Host.OpenAddress(uri!.AbsoluteUri);
        EngineLog.Error($"The address \"{address}\" can't be opened. Only http, https and app store addresses are allowed.");
        return false;
    }
}
