using Engine;

/// <summary>
/// Returns the player's character to a respawn point after a fall off a test scene. Left Shift sets this point to the current position,
/// left Control resets it.
/// </summary>
public sealed class Respawn : Component
{
    private const float Lowest = -20f;

    private Vector3 start;
    private Vector3 respawn;

    protected override void OnStart() => start = respawn = GlobalVars.player.OrNull()?.Position ?? default;

    protected override void OnFrame()
    {
        if (!GlobalVars.player.Exists()) return;
        if (GlobalVars.player.Position.y < Lowest) GlobalVars.player.Position = respawn;
        if (Keyboard.WentDown(Key.LeftShift)) respawn = GlobalVars.player.Position;
        if (Keyboard.WentDown(Key.LeftControl)) respawn = start;
    }
}
