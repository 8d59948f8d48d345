using System;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Asks servers. Every request gets exactly one answer, on the main thread, in the frame's second phase.</summary>
public static class Http
{
    /// <summary>For the whole request.</summary>
    public const double TimeOutSeconds = 15.0;

    public static Task<HttpAnswer> Get(string address) => throw new NotImplementedException();

    /// <summary>Posts a form of several parts without any part.</summary>
    public static Task<HttpAnswer> PostEmptyForm(string address) => throw new NotImplementedException();
}
