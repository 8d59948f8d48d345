using System;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>An image, video or sound that is downloaded on first use.</summary>
public sealed class RemoteValue<T> where T : class
{
    private readonly WebHelper? webHelper = WebHelper.Instance;

    public RemoteValue(string? url)
    {
        Url = url;
        if (string.IsNullOrEmpty(url)) Utils.Log("Empty URL");
    }

    public string? Url { get; }
    public T? Value { get; private set; }
    public bool IsReady => Value is not null;

    public static implicit operator T?(RemoteValue<T> remote) => remote.Value;

    /// <summary>Returns null on failure. The next call then tries again.</summary>
    public async Task<T?> Download()
    {
        if (Value is not null || string.IsNullOrEmpty(Url) || webHelper is null) return Value;
        try
        {
            Value = await Fetch(webHelper);
        }
        catch (Exception error)
        {
            Utils.Log($"Failed to get value for {Url} ({error.Message})");
        }

        return Value;
    }

    public void CleanUp()
    {
        if (string.IsNullOrEmpty(Url)) return;
        webHelper?.RemoveVisual(Url);
        Value = null;
    }

    private async Task<T?> Fetch(WebHelper from)
    {
        // Null if the address isn't that of an image or video.
        if (typeof(T) == typeof(Visual)) return from.GetVisual(Url) is { } visual ? await visual as T : null;
        if (typeof(T) == typeof(AudioClip)) return await from.GetAudio(Url) as T;
        var text = await from.GetText(Url);
        return text is null or T ? text as T : await Utils.DeserializeBeside<T>(text);
    }
}
