using Engine;

/// <summary>Steam that rises from the experience gauge before a heart is added.</summary>
public sealed class XPSteam : Component
{
    public XPBarUI xpBar = null!;
    public ParticleSystem[] particles = [];
    public ControlledAudioSourceClip? steamStartAudio;

    public void Play()
    {
        UpdatePosition();
        steamStartAudio.SafePlay();
        foreach (var system in particles) system.Play(withChildren: true);
    }

    public void Stop(ParticleStop stop)
    {
        foreach (var system in particles) system.Stop(withChildren: false, stop);
    }

    protected override void OnStart()
    {
        xpBar.XPMaxChanged += UpdatePosition;
        SaveManager.OnPostLoad += UpdatePosition;
        SaveManager.OnPreLoad += Clear;
    }

    private void Clear() => Stop(ParticleStop.StopAndClear);

    private void UpdatePosition()
    {
        if (CameraManager.Camera is { } camera && xpBar.steamExitScreenTransform is { IsDestroyed: false } exit)
            Transform.Position = camera.ScreenToWorld(exit.Position with { z = 2f });
    }
}
