using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>The launcher's screen, which also stores the selected game.</summary>
public sealed class LauncherView : Component, IDisposable
{
    /// <summary>The card that is selected when the screen opens.</summary>
    [Serialized] internal SceneObject? _firstSelection;

    [Serialized] internal NewsDistributor? _newsDistributor;
    [Serialized] internal DownloadableDistributor? _gameDistributor;
    [Serialized] internal VideoViewer? _videoViewer;
    private bool _canvasRefreshQueued;
    private bool _isDisposing;
    private Game? _activeGame;

    /// <summary>Raised whenever a game is selected, even the same one.</summary>
    public event Action<Game?>? ActiveGameChanged;

    public LandingUI? Landing { get; private set; }
    public LauncherModel? Model { get; private set; }
    public LauncherController? Controller { get; private set; }
    public AudioManager? AudioManager { get; private set; }
    public IconUtility IconUtility { get; } = new();

    /// <summary>The game whose news is shown.</summary>
    public Game? ActiveGame
    {
        get => _activeGame;
        set
        {
            _activeGame = value;
            ActiveGameChanged.CallEach(value);
        }
    }

    public async Task Initialize(LauncherController controller, LauncherModel model)
    {
        (Controller, Model) = (controller, model);
        AudioManager = SceneObject.FindFirst<AudioManager>();
        Landing = SceneObject.FindFirst<LandingUI>();
        Landing!.Initialize(model, AudioManager!).Forget();
        IconUtility.Initialize(model).Forget();
        _videoViewer!.Initialize(model.WebHelper!, AudioManager!);
        _gameDistributor!.Initialize(this, model);
        _newsDistributor!.Initialize(this, model, _videoViewer);
        Navigation.Initialize(this, _firstSelection);
        ActiveGame = await model.GetHomeGame();
    }

    /// <summary>Shows or hides the screen, which appears when its initial content has been downloaded.</summary>
    public async Task SetActive(bool active)
    {
        if (_isDisposing) return;
        if (active)
        {
            if (Landing is null) throw new InvalidOperationException("The launcher's scene contains no LandingUI.");
            await Landing.Initialize(Model!, AudioManager!);
            if (_isDisposing) return;
        }

        Navigation.SetActive(active);
        if (Landing.Exists()) await Landing.SetActive(active);
    }

    /// <summary>Passes a command to the entries' navigation and the video viewer, which ignore it while inactive.</summary>
    public void Navigate(InputNavigation inputNavigation)
    {
        Navigation.Navigate(inputNavigation);
        _videoViewer.OrNull()?.Navigate(inputNavigation);
    }

    // Called by buttons of the layout.

    public void Exit() => Controller?.Exit().Forget();
    public void SetGame(Game game) => ActiveGame = game;
    public void RefreshCanvas() => _canvasRefreshQueued = true;

    public void Dispose()
    {
        _isDisposing = true;
        Navigation.SetActive(false);
        Landing.OrNull()?.Dispose();
        IconUtility.Dispose();
    }

    protected override void OnFrame()
    {
        if (!_canvasRefreshQueued) return;
        _canvasRefreshQueued = false;
        Canvases.UpdateNow();
        var groups = new List<LayoutGroup>();
        SceneObject.FindAll(groups);
        foreach (var group in groups)
        {
            if (!group.Enabled) continue;
            group.Enabled = false;
            group.Enabled = true;
        }
    }
}
