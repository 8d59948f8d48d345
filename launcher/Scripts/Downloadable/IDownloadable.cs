using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>Something that an entry of the screen can show: a game or a news item.</summary>
public interface IDownloadable
{
    /// <summary>Its place in its list.</summary>
    int Index { get; }

    string Name { get; }

    /// <summary>Fetches its pictures. It ends, too, when some cannot be had.</summary>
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
