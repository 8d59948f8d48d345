using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>The screen around the entries, which takes its look from the home game.</summary>
public sealed class LandingUI : Component, IDisposable
{
    /// <summary>Dyed in the game's colour.</summary>
    [Serialized] internal List<Image> _sides = [];

    [Serialized] internal RawImage? _background;
    [Serialized] internal RawImage? _logo;

    /// <summary>Shows the whole screen at 1.</summary>
    [Serialized] internal Interpolator? _canvasGroup;

    [Serialized] internal TextElement? _startText;
    [Serialized] internal TextElement? _newsTitle;
    [Serialized] internal TextElement? _gamesTitle;
    [Serialized] internal ParticlesController? _particles;
    private Task<LandingUI>? _initTask;
    private AudioManager? _audioManager;
    private bool isDisposed;

    /// <summary>Dresses the screen once; whoever asks again gets the same task.</summary>
    public Task<LandingUI> Initialize(LauncherModel model, AudioManager audioManager) => _initTask ??= Dress(model, audioManager);

    /// <summary>Fades the screen and the music.</summary>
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
        // It came too late: whoever joined the program's listeners now would never leave them.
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
