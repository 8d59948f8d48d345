using Engine;

/// <summary>Tells its targets once that somebody has come: by a key, a button, a stick, the mouse or a finger.</summary>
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
