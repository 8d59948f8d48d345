using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>A game or news item that an entry of the launcher can show.</summary>
public interface IDownloadable
{
    int Index { get; }

    string Name { get; }

    /// <summary>Downloads the item's images. Also completes if some aren't available.</summary>
    Task Download();

    string? Uri { get; }
    RawData RawData { get; }
    bool IsReady { get; }
    RemoteValue<Visual> Thumbnail { get; }
    TextContent Text { get; }
    string? Youtube { get; }
    string? Icon { get; }
    string? Link { get; }
}
