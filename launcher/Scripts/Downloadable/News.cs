using System;
using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>A news item, shown as a card. It belongs to the game whose document refers to it.</summary>
public sealed class News(string name, RawData rawData, Game parent, int index)
    : Downloadable(name, rawData, index), IComparable<News>, IDisposable
{
    public Game Parent { get; } = parent;

    public override async Task Download()
    {
        await Thumbnail.Download();
        IsReady = true;
    }

    public int CompareTo(News? other) => other is null ? 0 : Index.CompareTo(other.Index);

    public void Dispose()
    {
        IsReady = false;
        Thumbnail.CleanUp();
    }
}
