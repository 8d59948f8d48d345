using System;
using Engine;

/// <summary>Covers the screen and uncovers it. Fading out is covering.</summary>
public sealed partial class ScreenFader : Component
{
    public Settings settings = new();

    public bool IsFading => false;

    public void FadeOut(Action? callback = null, bool instant = false) => FadeOut(settings, callback, instant);

    public void FadeOut(Settings settings, Action? callback = null, bool instant = false) => callback?.Invoke();

    public void FadeIn(Action? callback = null, bool instant = false) => FadeIn(settings, callback, instant);

    public void FadeIn(Settings settings, Action? callback = null, bool instant = false) => callback?.Invoke();
}
