using System.Collections.Generic;

namespace Quenby.Launcher;

/// <summary>The texts of a launcher entry in the player's language. Missing texts are empty.</summary>
public sealed class TextContent(IEnumerable<string?> texts)
{
    public IReadOnlyList<string?> Content { get; } = [.. texts];
    public string Header => At(0);
    public string Body => At(1);
    public string Footer => At(2);

    private string At(int index) => (index < Content.Count ? Content[index] : null) ?? "";
}
