using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// The launcher's data: the connection to the game, the server's main document, the games and their news. All content is requested in
/// parallel, with an event for each part that arrives.
/// </summary>
public sealed class LauncherModel : IDisposable
{
    /// <summary>Maximum number of games, and of news items per game, because each requires several requests.</summary>
    private const int MostEntries = 50;

    private readonly TaskCompletionSource<ILauncherBridge?> bridgeFound = new();
    private readonly TaskCompletionSource<Root> rootFound = new();
    private readonly TaskCompletionSource<Game> homeGameFound = new();
    private bool isDisposed;

    /// <param name="sceneObject">The object to which all video players are added.</param>
    public LauncherModel(LauncherController controller, SceneObject sceneObject)
    {
        Controller = controller;
        Initialize(sceneObject).Forget();
    }

    public event Action<ILauncherBridge?>? OnBridgeFound;
    public event Action<Root>? OnRootFound;

    /// <summary>Raised when a game has been loaded, after <see cref="OnNewsFound"/> was raised for each of its news entries.</summary>
    public event Action<Game>? OnGameFound;

    public event Action<News>? OnNewsFound;

    public WebHelper? WebHelper { get; private set; }
    public ILauncherBridge? Bridge { get; private set; }
    public Game? HomeGame { get; private set; }
    public Root? RootData { get; private set; }
    public Dictionary<string, Game> Games { get; } = [];

    public Dictionary<Game, List<News>> News { get; } = [];

    public LauncherController Controller { get; }
    public string ServerPath => Bridge!.ServerPath;
    public HashSet<string> Tags => Bridge!.Tags;

    /// <summary>Returns the bridge, which connects the launcher to the game, or null if the game has none.</summary>
    public Task<ILauncherBridge?> GetBridge() => bridgeFound.Task;

    /// <summary>Returns the launcher's document. If it isn't available, the reason is logged and the task is cancelled.</summary>
    public Task<Root> GetRoot() => rootFound.Task;

    /// <summary>
    /// Returns the server's entry for the game that contains the launcher. The task is cancelled if the server has no such entry.
    /// </summary>
    public Task<Game> GetHomeGame() => HomeGame is { } known ? Task.FromResult(known) : homeGameFound.Task;

    public bool IsHomeGame(string name) => Tags.Any(tag => tag.Equals(name, Utils.INVARIANT));

    public void Dispose()
    {
        isDisposed = true;
        (OnBridgeFound, OnRootFound, OnGameFound, OnNewsFound) = (null, null, null, null);
        WebHelper?.Dispose();
    }

    private async Task Initialize(SceneObject sceneObject)
    {
        Bridge = await FindBridge();
        bridgeFound.SetResult(Bridge);
        OnBridgeFound.CallEach(Bridge);
        if (Bridge is null || isDisposed) return;
        WebHelper = new WebHelper(sceneObject, Bridge);
        FindContent(Bridge.Language).Forget();
    }

    /// <summary>
    /// Finds the bridge, which connects the launcher to the game, in a scene, or creates one. If several assemblies contain a type of
    /// bridge, the last one is used.
    /// </summary>
    private static async Task<ILauncherBridge?> FindBridge()
    {
        var bridge = SceneObject.FindFirst<ILauncherBridge>() ?? CreateBridge();
        return bridge is null ? null : await bridge.Initialize();
    }

    private static ILauncherBridge? CreateBridge()
    {
        var type = TypeLookup.Own.LastOrDefault(static type =>
            type is { IsAbstract: false, IsInterface: false } && typeof(ILauncherBridge).IsAssignableFrom(type));
        if (type is null) return null;
        if (!typeof(Component).IsAssignableFrom(type)) return (ILauncherBridge?)Activator.CreateInstance(type);
        Utils.Log($"Could not find {type.FullName} in current scene... Instantiating");
        return (ILauncherBridge)(object)new SceneObject(type.Name).Add(type);
    }

    private async Task FindContent(CultureInfo language)
    {
        try
        {
            var root = await FindRootData(language);
            if (isDisposed) return;
            RootData = root;
            rootFound.SetResult(root);
            OnRootFound.CallEach(root);
            await Task.WhenAll(root.Games.OrderBy(name => !IsHomeGame(name)).Take(MostEntries).Select(CreateGame));
            if (HomeGame is null) throw new InvalidDataException(
                $"The content server doesn't list this game. Expected one of these names: {string.Join(", ", Tags)}.");
        }
        catch (Exception error)
        {
            if (isDisposed) return;
            Utils.Log(error.Message);
            rootFound.TrySetCanceled();
            homeGameFound.TrySetCanceled();
        }
    }

    private async Task<Root> FindRootData(CultureInfo language)
    {
        var address = $"{ServerPath}/content.yml";
        var text = await WebHelper!.GetText(address) ?? throw new InvalidDataException($"The document {address} can't be downloaded.");
        InitData document;
        try
        {
            document = await Utils.DeserializeBeside<InitData>(text);
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"The document {address} can't be read: {error.Message}", error);
        }

        return await Root.Create(document, language, ServerPath, WebHelper);
    }

    /// <summary>Loads a game with its news, or omits it on failure.</summary>
    private async Task CreateGame(string name, int index)
    {
        try
        {
            var isHome = IsHomeGame(name);
            if (await WebHelper!.GetRawData($"{ServerPath}/{name}", isHome ? "home" : "away") is not { } entry) return;
            var game = new Game(name, entry, isHome, index);
            await Task.WhenAll((entry.children ?? []).Take(MostEntries).Select((child, place) => CreateNews(game, child, place)));
            if (isDisposed) return;
            Games[game.Name] = game;
            if (isHome)
            {
                HomeGame = game;
                game.Download().Forget();
            }

            // Raised last, because the lists must contain the game before other code can select it.
            OnGameFound.CallEach(game);
            if (isHome) homeGameFound.TrySetResult(game);
        }
        catch (Exception error)
        {
            Utils.Log(error.Message);
        }
    }

    private async Task CreateNews(Game game, string name, int index)
    {
        try
        {
            if (await WebHelper!.GetRawData($"{ServerPath}/{name}") is not { } entry || isDisposed) return;
            var news = new News(name, entry, game, index);
            if (!News.TryGetValue(game, out var all)) News.Add(game, all = []);
            all.Add(news);
            OnNewsFound.CallEach(news);
            if (game.IsHomeGame) news.Download().Forget();
            all.Sort();
        }
        catch (Exception error)
        {
            Utils.Log(error.Message);
        }
    }
}
