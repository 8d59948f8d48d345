/*
 * Requests the icon named by a serialized key at start and puts its texture into a raw image,
 * adjusting the aspect ratio if there is a fitter.
 */
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Shows an icon from the server by name. Hidden if it isn't available.</summary>
public sealed class RemoteImage : Component
{
    [Serialized] internal string _key = "";
    [Serialized] internal RawImage? _image;
    [Serialized] internal AspectRatioFitter? _aspectRatioFitter;

    protected override void OnReset() => (_image, _aspectRatioFitter) = (Get<RawImage>(), Get<AspectRatioFitter>());

    protected override void OnStart()
    {
        if (_key.Length > 0) Show().Forget();
    }

    private async Task Show()
    {
        _image ??= Get<RawImage>();
        if (_image is null) return;
        // Disabled before the wait, so that the image stays hidden if no texture arrives.
        _image.Enabled = false;
        var icon = await IconUtility.GetIcon(_key);
        // The image can be destroyed during the wait, hence the second check.
        if (icon?.Texture is not { } texture || !_image.Exists()) return;
        (_image.Enabled, _image.Texture) = (true, texture);
        if ((_aspectRatioFitter ??= Get<AspectRatioFitter>()) is { } fitter) fitter.AspectRatio = Utils.GetAspectRatio(texture);
    }
}
