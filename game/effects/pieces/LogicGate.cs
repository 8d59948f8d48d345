using Engine;

/// <summary>
/// Combines two inputs and switches all <see cref="IMockup"/> components of its target. A line to the target shows the result in green or
/// red.
/// </summary>
public sealed class LogicGate : Component
{
    public SceneObject? target;

    /// <summary>The start point of the line.</summary>
    public Transform outputTransform = null!;

    public bool a;
    public bool b;
    public GateType gateType = GateType.AND;
    [ReadOnly] public bool activated;

    private LineRenderer? line;
    private (bool A, bool B)? shown;
    private bool? told;

    public enum GateType
    {
        AND = 1,
        OR = 2,
        NOT = 3,
        NAND = 4,
        NOR = 5,
        XOR = 6,
        XNOR = 7,
    }

    protected override void OnStart()
    {
        line = Transform.Find("LineRendererOutPut")?.Get<LineRenderer>();
        if (line is null || !target.Exists()) return;
        line.PointCount = 2;
        line.SetPoint(0, outputTransform.Position);
        line.SetPoint(1, target.Transform.Position + Vector3.Up);
    }

    protected override void OnFrame()
    {
        if (shown == (a, b)) return;
        shown = (a, b);
        activated = gateType switch
        {
            GateType.AND => a && b,
            GateType.OR => a || b,
            GateType.NOT => !a,
            GateType.NAND => !(a && b),
            GateType.NOR => !(a || b),
            GateType.XOR => a != b,
            GateType.XNOR => a == b,
            _ => false,
        };
        if (told != activated) target.SwitchMockups(activated);
        told = activated;
        if (line.Exists()) line.StartColor = line.EndColor = activated ? Color.Green : Color.Red;
    }
}
