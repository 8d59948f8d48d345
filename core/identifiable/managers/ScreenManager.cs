using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.LegacyManagers;

/// <summary>Reports changes of the screen size.</summary>
public sealed class ScreenManager : Manager<ScreenManager>
{
    private readonly SafeAction<int, int> onScreenSizeChanged = new();
    private Vector2Int size;

    /// <summary>Raised with the new width and height in pixels. Subscribing creates the manager.</summary>
    public static event System.Action<int, int> OnScreenSizeChanged
    {
        add => Instance.onScreenSizeChanged.Subscribe(value);
        remove => Existing?.onScreenSizeChanged.Unsubscribe(value);
    }

    protected override void Initialize() => size = new Vector2Int(Display.Width, Display.Height);

    protected override void OnFrame()
    {
        var now = new Vector2Int(Display.Width, Display.Height);
        if (now == size) return;
        size = now;
        onScreenSizeChanged.Invoke(now.x, now.y);
    }

    protected override void OnDestroyed() => onScreenSizeChanged.Clear();
}
