using System.Collections.Generic;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Quenby.Launcher;

/// <summary>
/// A YAML parser that limits the depth and size of a document. References count with the full size of their target, because a small
/// malicious document could otherwise expand enormously.
/// </summary>
internal sealed class ModestParser(IParser inner) : IParser
{
    private const int MostDepth = 40;
    private const long MostParts = 20_000;

    /// <summary>The size of each named node; null until its end has been read.</summary>
    private readonly Dictionary<AnchorName, long?> sizes = [];

    private readonly Stack<(AnchorName Name, long Start)> open = [];
    private long parts;

    public ParsingEvent? Current => inner.Current;

    public bool MoveNext()
    {
        if (!inner.MoveNext()) return false;
        parts++;
        switch (Current)
        {
            case MappingStart or SequenceStart:
                var name = ((NodeEvent)Current).Anchor;
                if (!name.IsEmpty) sizes[name] = null;
                open.Push((name, parts));
                break;
            case MappingEnd or SequenceEnd when open.TryPop(out var ended) && !ended.Name.IsEmpty:
                sizes[ended.Name] = parts - ended.Start;
                break;
            case AnchorAlias alias when sizes.TryGetValue(alias.Value, out var size):
                parts += size ?? throw new YamlException(alias.Start, alias.End,
                    "Circular reference: a YAML alias refers to a list or mapping that contains it.");
                break;
        }

        if (open.Count > MostDepth)
            throw new YamlException(Current!.Start, Current.End, $"The YAML document is nested more than {MostDepth} levels deep.");
        if (parts > MostParts)
            throw new YamlException(Current!.Start, Current.End,
                $"The YAML document is too large: it has more than {MostParts} parser events, including those of aliases.");
        return true;
    }
}
