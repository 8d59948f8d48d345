using System.Text;

namespace Engine;

/// <summary>The result of a web request: the received content or an error message.</summary>
/// <param name="Status">The HTTP status code; 0 if no server responded.</param>
/// <param name="Error">The error message, or null on success.</param>
/// <param name="Body">The received content, possibly also after an error.</param>
public sealed record HttpAnswer(int Status, string? Error, byte[] Body)
{
    /// <summary>Whether no server responded, because of a missing connection, an unknown name or a timeout.</summary>
    public bool IsNetworkError => Error is not null && Status == 0;

    /// <summary>Whether the server responded with an error.</summary>
    public bool IsHttpError => Error is not null && Status != 0;

    public string Text => Encoding.UTF8.GetString(Body);
}
