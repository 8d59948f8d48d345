using System.Text;

namespace Engine;

/// <summary>A content file that can be read as text or bytes.</summary>
public sealed class TextAsset(byte[] bytes) : EngineObject
{
    private string? text;

    public TextAsset(string text) : this(Encoding.UTF8.GetBytes(text))
    {
    }

    public byte[] Bytes { get; } = bytes;
    public string Text => text ??= Encoding.UTF8.GetString(Bytes);
}
