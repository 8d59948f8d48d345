using Engine;

/// <summary>Lets the level switch a whole canvas on and off.</summary>
public sealed class CanvasEnabledToggle : Component, IEnableable
{
    public Canvas? canvas;

    public bool IsActive
    {
        get => canvas is { IsDestroyed: false, Enabled: true };
        set => canvas.OrNull()?.Enabled = value;
    }

    protected override void OnReset() => canvas = Get<Canvas>();

    protected override void OnCreated()
    {
        if (!canvas.Exists()) canvas = Get<Canvas>();
    }
}
