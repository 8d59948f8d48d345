using Engine;

/// <summary>
/// Lowers a drawbridge when activated and raises it when deactivated. Despite its name, the clip "Open" raises the bridge, and is played
/// backwards to lower it.
/// </summary>
public sealed class DrawBridge : Component, IMockup
{
    private const string Clip = "Open";

    [ReadOnly] public bool activated;

    private ClipPlayer? player;

    /// <summary>Whether the bridge is down, or null until the clip has moved the bridge to its initial position.</summary>
    private bool? isDown;

    public void Activate() => activated = true;
    public void Deactivate() => activated = false;

    protected override void OnStart() => player = Get<ClipPlayer>();

    // If the bridge is switched while it moves, the current movement is completed first.
    protected override void OnFrame()
    {
        if (isDown == activated || player is not { IsDestroyed: false, IsPlaying: false }) return;
        isDown = activated;
        if (player.clips.Find(static entry => entry.clip.Name == Clip) is not { } open) return;
        (open.speed, open.time) = activated ? (-1f, open.Length) : (1f, 0f);
        player.Play(Clip);
    }
}
