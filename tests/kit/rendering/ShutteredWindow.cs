using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>A window that can be hidden like a minimised one. The game continues, but draws nothing meanwhile.</summary>
public sealed class ShutteredWindow(GameWindow inner) : GameWindow
{
    public bool IsShut { get; set; }
    public override bool IsSeen => !IsShut;
    public override Vector2Int Size => inner.Size;

    /// <summary>Width of the notch on the left side, in pixels.</summary>
    public int Notch { get; init; }

    public override Rect SafeArea => new(Notch, 0f, Size.x - Notch, Size.y);

    public override nint FindFunction(string name) => inner.FindFunction(name);

    public override void Present() => inner.Present();

    public override void Dispose()
    {
        inner.Dispose();
        base.Dispose();
    }
}
