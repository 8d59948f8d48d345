namespace Engine;

/// <summary>A machine without screen, sound and real time: its clock moves only when the caller says so.</summary>
public sealed class SteppedHost : Host
{
    private double seconds;

    public override double Seconds => seconds;
    public override string DataFolder { get; } = System.IO.Directory.CreateTempSubdirectory("vimbrel-").FullName;
    public FakeInput FakeInput { get; } = new();
    public SteppedSound SteppedSound { get; } = new();
    public override IInputSource Input => FakeInput;
    public override ISoundOutput Sound => SteppedSound;

    public void Step(double delta)
    {
        seconds += delta;
        GameLoop.Advance(delta);
    }
}
