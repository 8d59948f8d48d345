using System.Text;

namespace Engine;

/// <summary>A body, or an error with its text.</summary>
/// <param name="Status">The server's status code; 0 when no server answered.</param>
/// <param name="Error">Nothing when all went well.</param>
/// <param name="Body">What the server sent, also beside an error.</param>
public sealed record HttpAnswer(int Status, string? Error, byte[] Body)
{
    /// <summary>No server answered: no connection, unknown name, or too late.</summary>
    public bool IsNetworkError => Error is not null && Status == 0;

    /// <summary>The server answered with an error.</summary>
    public bool IsHttpError => Error is not null && Status != 0;

    public string Text => Encoding.UTF8.GetString(Body);
}
