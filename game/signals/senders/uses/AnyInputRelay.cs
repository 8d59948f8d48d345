using Engine;

/// <summary>Sends a signal once, at the player's first input: a key, a button, a stick, the mouse or a touch.</summary>
public sealed class AnyInputRelay : PingableRelay
{
    protected override void OnFrame()
    {
        if (!transmit || SceneManager.IsUnderWay || !PlayerManager.CanWalk || TimeManager.IsPaused
            || !(InputManager.AnyInputButton || Touches.Count > 0)) return;
        transmit = false;
        SetTargetsPinged(true, 0f);
    }
}
