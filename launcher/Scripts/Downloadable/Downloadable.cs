/*
 * Exposes one document entry as read-only properties, while subclasses decide what Download
 * fetches and when IsReady is set.
 */
using System.Threading.Tasks;

namespace Quenby.Launcher;

public abstract class Downloadable(string name, RawData rawData, int index) : IDownloadable
{
    public int Index { get; } = index;
    public string Name { get; } = name;
    public RawData RawData { get; } = rawData;
    public string? Uri { get; } = rawData.uri;
    /// <summary>
    /// Creating the value downloads nothing yet. Missing parts count as empty text, so the address
    /// still contains at least the slash.
    /// </summary>
    public RemoteValue<Visual> Thumbnail { get; } = new($"{rawData.uri}/{rawData.thumbnail}");
    public TextContent Text { get; } = Localizations.GetTextContent(rawData.text ?? []);
    public string? Youtube { get; } = rawData.youtube;
    public string? Icon { get; } = rawData.icon;
    public string? Link { get; } = rawData.link;
    public bool IsReady { get; protected set; }

    public abstract Task Download();

    public override string ToString() => Name;
}
