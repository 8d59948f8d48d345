using Engine;

/// <summary>An input of the logic gate on its parent. An object named "InputA" is the first input, any other the second.</summary>
public sealed class LogicGateInput : Component, IMockup
{
    public bool activated;

    private LogicGate? gate;

    public void Activate() => activated = true;
    public void Deactivate() => activated = false;

    protected override void OnStart() => gate = Transform.Parent.OrNull()?.Get<LogicGate>();

    protected override void OnFrame()
    {
        if (!gate.Exists()) return;
        if (Name == "InputA") gate.a = activated;
        else gate.b = activated;
    }
}
