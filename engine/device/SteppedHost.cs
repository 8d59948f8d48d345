namespace Engine;

/// <summary>A machine without sound and real time: its clock moves only when the caller says so. It has a screen only when given one.</summary>
public sealed class SteppedHost(GameWindow? window = null) : Host
{
    private double seconds;

    public override double Seconds => seconds;
    /// <summary>The screen that the test pretends to have.</summary>
    public double Screen { get; set; }

    public override double RefreshRate => Screen;

    /// <summary>Off, so that loads take the same frames in every run.</summary>
    public bool HasWorkers { get; set; }

    public override bool WorksInBackground => HasWorkers;
    public override string DataFolder { get; } = System.IO.Directory.CreateTempSubdirectory("vimbrel-").FullName;
    public override GameWindow? Window => window;
    public FakeInput FakeInput { get; } = new();
    public SteppedSound SteppedSound { get; } = new();
    public override IInputSource Input => FakeInput;
    public override ISoundOutput Sound => SteppedSound;

    public void Step(double delta)
    {
        seconds += delta;
        GameLoop.Advance(delta);
    }

    public override void Dispose()
    {
        window?.Dispose();
        System.IO.Directory.Delete(DataFolder, recursive: true);
        base.Dispose();
    }
}
