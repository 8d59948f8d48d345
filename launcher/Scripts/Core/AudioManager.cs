/*
 * Plays effects through one audio source and looping music through another. Initialize applies the
 * volumes and subscribes to focus and navigation events; the navigation handlers check which
 * components an entry has to choose a SoundType, and Play picks a random clip for it. Music takes
 * two steps: SetMusic assigns the clip at volume 0, then PlayMusic moves the interpolator that
 * fades it.
 */
using System;
using System.Linq;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Plays the launcher's sounds: the running game's music, and effects for the entries on the screen.</summary>
public sealed class AudioManager : Component
{
    [Serialized] internal AudioSource? _sfx;
    [Serialized] internal AudioSource? _music;
    [Serialized] internal AudioSourceVolumeInterpolatee? _musicInterpolatee;
    [Serialized] internal Interpolator? _musicInterpolator;
    [Serialized] internal AudioAsset[] _assets = [];

    public enum SoundType
    {
        ExitLauncher = 0,
        NewsHighlight = 1,
        NewsSelect = 2,
        GameHighlight = 3,
        GameSelect = 4,
        Scroll = 5,
    }

    /// <summary>The player's music volume, which is also used for videos.</summary>
    internal float MusicVolume => _musicInterpolatee.OrNull()?.MaxVolume ?? 1f;

    public void Initialize(AudioVolumes model)
    {
        if (_sfx.Exists()) _sfx.Volume = model.Sfx;
        // Sets the upper limit of the fade rather than the source's own volume, which SetMusic
        // resets to 0.
        if (_musicInterpolatee.Exists()) _musicInterpolatee.MaxVolume = model.Music;
        Application.FocusChanged += FocusChanged;
        Navigation.HighlightChanged += HighlightChanged;
        Navigation.WasClicked += WasClicked;
    }

    /// <summary>
    /// Null removes the music, after which PlayMusic returns a completed task without starting a
    /// fade.
    /// </summary>
    public void SetMusic(AudioClip? music)
    {
        if (!_music.Exists()) return;
        (_music.PlayOnCreation, _music.Loop, _music.Volume, _music.Clip) = (false, true, 0f, music);
    }

    /// <summary>Fades the music in (true) or out (false). The returned task completes at the end of the fade.</summary>
    public Task PlayMusic(bool state) =>
        _music.OrNull()?.Clip is null || !_musicInterpolator.Exists() ? Task.CompletedTask : _musicInterpolator.SetTarget(state);

    /// <summary>
    /// A type without an asset gives an empty array, which the next overload ignores. If two assets
    /// have the same type, the first one is used.
    /// </summary>
    public void Play(SoundType type) => Play(_assets.FirstOrDefault(asset => asset.Type == type)?.Clips ?? []);

    public void Play(AudioClip[] clips)
    {
        if (clips.Length > 0) Play(clips[SharedRandom.Range(0, clips.Length)]);
    }

    public void Play(AudioClip clip)
    {
        if (!_sfx.Exists()) return;
        // The effects share this source, so a new clip takes the place of the previous one.
        _sfx.Clip = clip;
        _sfx.Play();
    }

    protected override void OnDestroyed() => Application.FocusChanged -= FocusChanged;

    /// <summary>
    /// False for an entry without a DownloadableItem, so highlighting the start entry plays the
    /// news sound.
    /// </summary>
    private static bool IsGame(SceneObject entry) => entry.Get<DownloadableItem>()?.Downloadable is Game;

    private void HighlightChanged(SceneObject entry) => Play(IsGame(entry) ? SoundType.GameHighlight : SoundType.NewsHighlight);

    private void WasClicked(SceneObject entry)
    {
        if (entry.Get<DownloadableItem>() is not null) Play(IsGame(entry) ? SoundType.GameSelect : SoundType.NewsSelect);
        else if (entry.Get<StartGameItem>() is not null) Play(SoundType.ExitLauncher);
    }

    private void FocusChanged(bool hasFocus)
    {
        // Muting leaves the volumes alone, so a fade isn't disturbed by a change of focus.
        if (_sfx.Exists()) _sfx.Mute = !hasFocus;
        if (_music.Exists()) _music.Mute = !hasFocus;
    }

    /// <summary>The variants of a sound effect, chosen at random.</summary>
    [Serializable]
    public sealed class AudioAsset
    {
        [Serialized] internal AudioClip[] _clips = [];
        [Serialized] internal SoundType _type;

        public AudioClip[] Clips => _clips;
        public SoundType Type => _type;
    }
}
