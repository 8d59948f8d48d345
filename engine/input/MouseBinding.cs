namespace Engine;

/// <summary>A binding to a mouse button or a direction of the wheel.</summary>
public sealed record MouseBinding(MouseControl Control) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.Mouse;
    public override string Name => Control.ToString();
    internal override void Read(ref ActionReading reading) => reading.Add(Mouse.Controls, (int)Control, SourceType);
}
