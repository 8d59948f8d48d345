using System;

namespace Engine;

/// <summary>Opens addresses in the player's browser or shop. The links are downloaded, so nothing else may be run through them.</summary>
public static class Addresses
{
    /// <summary>False, and an error in the log, for anything but http, https and the shops' own addresses.</summary>
    public static bool Open(string address) => throw new NotImplementedException();
}
