/*
 * Loads the thumbnail of an entry's item into a RawImage and controls its playback. The
 * Downloading and None states call SetVisual, which stops the old visual before it loads the new
 * one, and Presenting applies the current selection. Later selection and activation events start
 * or stop the visual held in _visual.
 */
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Shows the image of a launcher entry. A video plays while the entry is selected.</summary>
public sealed class VisualItem : Component
{
    [Serialized] internal List<AspectRatioFitter> _aspectRatioFitters = [];
    [Serialized] internal RawImage? _image;
    private DownloadableItem? _downloadableItem;
    private Visual? _visual;

    public void Initialize(DownloadableItem downloadableItem)
    {
        _downloadableItem = downloadableItem;
        downloadableItem.StateChanged += StateChanged;
    }

    public async Task SetVisual(IDownloadable? downloadable)
    {
        // Stopped before the reference is dropped, because the later events reach only the visual
        // in _visual.
        _visual?.Play(false);
        _visual = null;
        if (downloadable is null) return;
        var visual = await downloadable.Thumbnail.Download();
        // The entry may show another item by now.
        if (!_image.Exists() || !ReferenceEquals(_downloadableItem?.Downloadable, downloadable)) return;
        // Stored only after the check above, so a late download for a replaced item can't take
        // over playback.
        _visual = visual;
        _image.Texture = visual?.Texture;
        _image.Color = Color.White;
        // Without an image, the card's background is visible.
        _image.Enabled = _image.Texture is not null;
        if (visual?.Texture is not { } texture) return;
        foreach (var fitter in _aspectRatioFitters) fitter.AspectRatio = Utils.GetAspectRatio(texture);
    }

    protected override void OnCreated()
    {
        Navigation.SelectionChanged += SelectionChanged;
        Navigation.ActivationChanged += ActivationChanged;
    }

    private void StateChanged(DownloadableItem.State state, IDownloadable? downloadable)
    {
        // The entry may have been selected while _visual was still null, when the event had no
        // effect, so Presenting applies the selection again.
        if (state is DownloadableItem.State.Downloading or DownloadableItem.State.None) SetVisual(downloadable).Forget();
        else if (state == DownloadableItem.State.Presenting) SelectionChanged(Navigation.Selection);
    }

    private void SelectionChanged(SceneObject? selected)
    {
        if (_downloadableItem?.Selectable == true) _visual?.Play(ReferenceEquals(selected, Object));
    }

    /// <summary>
    /// Deactivation stops playback; activation resumes it only for the selected entry.
    /// </summary>
    private void ActivationChanged(bool isActive) => _visual?.Play(isActive && ReferenceEquals(Navigation.Selection, Object));
}
