using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Shows the icon of a launcher entry: the item's own icon, or a default one for its type of link.</summary>
public sealed class IconItem : Component
{
    [Serialized] internal RawImage? _image;
    private DownloadableItem? _downloadableItem;

    public void Initialize(DownloadableItem downloadableItem)
    {
        _downloadableItem = downloadableItem;
        downloadableItem.StateChanged += (state, record) => DownloadableStateChanged(state, record).Forget();
    }

    public async Task DownloadableStateChanged(DownloadableItem.State state, IDownloadable? downloadable)
    {
        if (state != DownloadableItem.State.Completed) return;
        var icon = await IconUtility.GetIcon(downloadable);
        if (!_image.Exists() || !ReferenceEquals(_downloadableItem?.Downloadable, downloadable)) return;
        _image.Texture = icon?.Texture;
        _image.Enabled = _image.Texture is not null;
    }
}
