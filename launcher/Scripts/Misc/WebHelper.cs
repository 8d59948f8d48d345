using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// Downloads all content of the launcher. Each address is requested only once for all callers. Errors are logged and result in null.
/// </summary>
public sealed class WebHelper : IDisposable
{
    /// <summary>In seconds. Videos have a separate limit.</summary>
    public const int TIMEOUT = 15;

    /// <summary>Maximum size of a text document in bytes.</summary>
    private const int MostTextBytes = 1 << 20;

    private static readonly string[] PictureExtensions = ["png", "jpg", "jpeg", "gif"];

    private readonly ILinkParser _linkParser;
    private readonly HashSet<string> _tags;
    private readonly SceneObject _sceneObject;
    private readonly string _serverPath;
    private readonly Dictionary<string, Task<Visual?>> _urlToVisual = [];
    private readonly Dictionary<string, Task<AudioClip?>> _urlToAudio = [];
    private readonly Dictionary<string, Task<string?>> _urlToText = [];
    private readonly Dictionary<string, Task<RawData?>> _urlToRawData = [];
    private bool _isDisposing;

    static WebHelper() => CleanStart.Register(Reset);

    /// <param name="sceneObject">The object to which all video players are added.</param>
    public WebHelper(SceneObject sceneObject, ILauncherBridge bridge)
    {
        _sceneObject = sceneObject;
        _tags = bridge.Tags;
        _serverPath = bridge.ServerPath;
        _linkParser = bridge.LinkParser ?? new DefaultLinkParser();
        Instance = this;
    }

    /// <summary>The instance of the current launcher, or null.</summary>
    public static WebHelper? Instance { get; private set; }

    /// <summary>Adds the server's address to a relative one.</summary>
    public string CreateUri(string? link) =>
        link?.StartsWith("http", StringComparison.Ordinal) == true ? link : $"{_serverPath}/{link}";

    public (LinkType Type, string Icon, Action Open) ParseLink(string? uri) => _linkParser.Parse(uri);

    public Task<string?> GetText(string? uri) => Share(_urlToText, CreateUri(uri), LoadText);

    /// <summary>
    /// Downloads a folder's document, and returns the entry that matches this build: the first entry with a matching tag, or else the first
    /// entry of all.
    /// </summary>
    public async Task<RawData?> GetRawData(string? uri, params string[] extraTags)
    {
        if (_isDisposing) return null;
        var address = CreateUri(uri) + "/content.yml";
        if (_urlToRawData.TryGetValue(address, out var known)) return await known;
        var chosen = new TaskCompletionSource<RawData?>();
        _urlToRawData.Add(address, chosen.Task);
        RawData? entry = null;
        try
        {
            if (await GetText(address) is { } text) entry = Choose(await Utils.DeserializeBeside<List<RawData>>(text), extraTags);
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"The document {address} can't be read: {error.Message}", error);
        }
        finally
        {
            // Other callers may be waiting for the same document. They get the same entry, or null after an error.
            chosen.SetResult(entry);
        }

        return entry;
    }

    /// <summary>Downloads an image or video, depending on the file extension. Returns null for other extensions.</summary>
    public Task<Visual?>? GetVisual(string? uri)
    {
        if (_isDisposing) return Task.FromResult<Visual?>(null);
        var extension = DefaultLinkParser.ExtensionOf(CreateUri(uri));
        if (PictureExtensions.Contains(extension)) return GetTexture(uri);
        return DefaultLinkParser.IsVideo(extension) ? GetVideo(uri) : null;
    }

    public Task<Visual?> GetTexture(string? uri) => Share(_urlToVisual, CreateUri(uri), LoadTexture);

    /// <summary>Downloads a video, paused at its first frame. After a failure, the next call tries again.</summary>
    public Task<Visual?> GetVideo(string? uri)
    {
        var address = CreateUri(uri);
        if (!_isDisposing && _urlToVisual.TryGetValue(address, out var known) && known.IsCompleted
            && ResultOf(known) is not { HasContent: true })
            RemoveVisual(address);
        return Share(_urlToVisual, address, LoadVideo);
    }

    public Task<AudioClip?> GetAudio(string? uri) => Share(_urlToAudio, CreateUri(uri), LoadAudio);

    /// <summary>Releases an image or video that has been downloaded.</summary>
    public void RemoveVisual(string? url)
    {
        var address = CreateUri(url);
        if (!_urlToVisual.TryGetValue(address, out var known) || !known.IsCompleted) return;
        ResultOf(known)?.Dispose();
        _urlToVisual.Remove(address);
    }

    public void Dispose()
    {
        _isDisposing = true;
        string[] missing = [.. Pending(_urlToVisual), .. Pending(_urlToAudio), .. Pending(_urlToText), .. Pending(_urlToRawData)];
        foreach (var address in missing) Utils.Log($"Failed to load [{address}]");
        foreach (var sound in _urlToAudio.Values) ResultOf(sound)?.Destroy();
        Instance = null;
    }

    internal static void Reset() => Instance = null;

    private Task<T?> Share<T>(Dictionary<string, Task<T?>> known, string address, Func<string, Task<T?>> load)
    {
        if (_isDisposing) return Task.FromResult<T?>(default);
        if (!known.TryGetValue(address, out var task)) known.Add(address, task = load(address));
        return task;
    }

    private async Task<string?> LoadText(string address)
    {
        var answer = await Http.Get(address, TimeSpan.FromSeconds(TIMEOUT));
        var problem = answer.Error ?? (answer.Body.Length > MostTextBytes ? $"it has more than {MostTextBytes} bytes" : null);
        if (problem is null) return answer.Text;
        // Failures aren't logged after Dispose was called, because Dispose itself has already logged all unfinished downloads.
        if (!_isDisposing) EngineLog.Error($"{address} can't be downloaded: {problem}");
        return null;
    }

    private Task<Visual?> LoadTexture(string address) =>
        Load(address, static body => new Visual(Texture2D.Decode(body) ?? throw new InvalidDataException("it isn't an image")));

    private Task<AudioClip?> LoadAudio(string address) =>
        Load(address, body => AudioClip.Decode(address, body, DefaultLinkParser.ExtensionOf(address)));

    private async Task<T?> Load<T>(string address, Func<byte[], T> decode) where T : class
    {
        try
        {
            var answer = await Http.Get(address, TimeSpan.FromSeconds(TIMEOUT));
            if (answer.Error is { } problem) throw new InvalidDataException(problem);
            // Decoded on a worker thread, because large images and sounds would delay a frame.
            return await Utils.Beside(() => decode(answer.Body));
        }
        catch (Exception error)
        {
            if (!_isDisposing) EngineLog.Error($"({error.Message}) Failed to retrieve visuals at path {address}");
            return null;
        }
    }

    private Task<Visual?> LoadVideo(string address)
    {
        var loaded = new TaskCompletionSource<Visual?>();
        var player = _sceneObject.Add<VideoPlayer>();
        (player.Source, player.SendsFrameReady, player.WaitForFirstPicture) = (address, true, true);
        (player.SkipOnDrop, player.Loop) = (false, true);
        player.SetTrackEnabled(0, false);
        player.SetTrackMuted(0, true);
        player.FrameReady += ready =>
        {
            ready.SendsFrameReady = false;
            ready.Pause();
            loaded.TrySetResult(new Visual(ready));
        };
        player.Failed += (failed, _) =>
        {
            if (loaded.TrySetResult(new Visual(failed))) EngineLog.Error($"Failed to retrieve visuals at path {address}");
        };
        player.Play();
        return loaded.Task;
    }

    private RawData? Choose(List<RawData>? entries, string[] extraTags)
    {
        if (entries is not { Count: > 0 }) return null;
        var fitting = entries.FindIndex(entry => _tags.Concat(extraTags).Any(tag => tag.Equals(entry.tag, Utils.INVARIANT)));
        return entries[Math.Max(fitting, 0)];
    }

    private static IEnumerable<string> Pending<T>(Dictionary<string, Task<T>> known) =>
        known.Where(static pair => !pair.Value.IsCompleted).Select(static pair => pair.Key);

    private static T? ResultOf<T>(Task<T?> task) => task.IsCompletedSuccessfully ? task.GetAwaiter().GetResult() : default;
}
