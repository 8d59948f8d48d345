using Engine;

/// <summary>Folds down when it is switched on and up when it is switched off, by one clip named "Open" that lifts it.</summary>
public sealed class DrawBridge : Component, IMockup
{
    private const string Clip = "Open";

    [ReadOnly] public bool activated;

    private ClipPlayer? player;

    /// <summary>Nothing until the clip has first put the bridge where it belongs.</summary>
    private bool? isDown;

    public void Activate() => activated = true;
    public void Deactivate() => activated = false;

    protected override void OnStart() => player = Get<ClipPlayer>();

    // A movement under way is finished first.
    protected override void OnFrame()
    {
        if (isDown == activated || player is not { IsDestroyed: false, IsPlaying: false }) return;
        isDown = activated;
        if (player.clips.Find(static entry => entry.clip.Name == Clip) is not { } open) return;
        (open.speed, open.time) = activated ? (-1f, open.Length) : (1f, 0f);
        player.Play(Clip);
    }
}
