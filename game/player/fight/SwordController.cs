using Engine;
using QuenbyCore.State;

/// <summary>The hero's sword: in his hand, on his back, or out of sight.</summary>
public sealed class SwordController : Component
{
    public bool? forceSheath;

    public bool Visible { get; set; } = true;

    public void GetState(IWriter writer) => writer.Write((byte)0);

    public void SetState(IReader reader) => reader.ReadByte();
}
