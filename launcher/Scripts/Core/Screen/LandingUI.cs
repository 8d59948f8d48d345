using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>The background, logo, titles and music of the launcher's screen, taken from the running game.</summary>
public sealed class LandingUI : Component, IDisposable
{
    /// <summary>Images that are tinted with the colour of the game.</summary>
    [Serialized] internal List<Image> _sides = [];

    [Serialized] internal RawImage? _background;
    [Serialized] internal RawImage? _logo;

    /// <summary>Controls the whole screen; 1 is visible.</summary>
    [Serialized] internal Interpolator? _canvasGroup;

    [Serialized] internal TextElement? _startText;
    [Serialized] internal TextElement? _newsTitle;
    [Serialized] internal TextElement? _gamesTitle;
    [Serialized] internal ParticlesController? _particles;
    private Task<LandingUI>? _initTask;
    private AudioManager? _audioManager;
    private bool isDisposed;

    /// <summary>Downloads and applies the content. Further calls return the same task.</summary>
    public Task<LandingUI> Initialize(LauncherModel model, AudioManager audioManager) => _initTask ??= Dress(model, audioManager);

    public Task SetActive(bool active) => Task.WhenAll(
        _canvasGroup.OrNull()?.SetTarget(active) ?? Task.CompletedTask, _audioManager.OrNull()?.PlayMusic(active) ?? Task.CompletedTask);

    public void Dispose()
    {
        isDisposed = true;
        _canvasGroup.OrNull()?.Dispose();
    }

    private async Task<LandingUI> Dress(LauncherModel model, AudioManager audioManager)
    {
        _audioManager = audioManager;
        await model.GetRoot();
        SetText(_startText, "start");
        SetText(_newsTitle, "news");
        SetText(_gamesTitle, "our-games");
        var game = await model.GetHomeGame();
        var music = game.Music.Download();
        await Task.WhenAll(game.Download(), music);
        // If the screen has been closed during the download, no event handlers may be added below, because nothing would remove them.
        if (isDisposed || IsDestroyed) return this;
        _particles.OrNull()?.Initialize(game.Particles).Forget();
        if (await model.GetBridge() is { } bridge) audioManager.Initialize(bridge.AudioVolumes);
        audioManager.SetMusic(await music);
        Show(_background, game.Background);
        Show(_logo, game.Logo);
        foreach (var side in _sides)
            if (game.Color is { } color) side.Color = color;
        return this;
    }

    private static void SetText(TextElement? label, string key)
    {
        if (label.Exists()) label.Text = Localizations.GetString(key) ?? "";
    }

    private static void Show(RawImage? image, Visual? visual)
    {
        if (!image.Exists()) return;
        Utils.SetTextureAndAspect(image, visual);
        image.Color = Color.White;
    }
}
