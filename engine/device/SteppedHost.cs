using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>A machine without sound and real time: its clock moves only when the caller says so. It has a
/// screen only when given one.</summary>
public sealed class SteppedHost(GameWindow? window = null) : Host
{
    private readonly List<string> openedAddresses = [];
    private string? dataFolder;
    private double seconds;

    public override double Seconds => seconds;

    /// <summary>The screen that the test pretends to have.</summary>
    public double Screen { get; set; }

    public override double RefreshRate => Screen;

    /// <summary>How long frames pretend to take.</summary>
    public double Work { get; set; }

    public override double FrameWork => Work;

    /// <summary>Off, so that loads take the same frames in every run.</summary>
    public bool HasWorkers { get; set; }

    public override bool WorksInBackground => HasWorkers;

    /// <summary>A new folder that goes with the host.</summary>
    public override string DataFolder => dataFolder ??= Directory.CreateTempSubdirectory("vimbrel-").FullName;

    public override IReadOnlyList<string> CommandLine => Arguments;
    public IReadOnlyList<string> Arguments { get; set; } = ["vimbrel"];

    /// <summary>What the game has asked the browser or the shop to show.</summary>
    public IReadOnlyList<string> OpenedAddresses => openedAddresses;

    public override GameWindow? Window => window;
    public FakeInput FakeInput { get; } = new();
    public SteppedSound SteppedSound { get; } = new();
    public override IInputSource Input => FakeInput;
    public override ISoundOutput Sound => SteppedSound;

    public bool IsMinimized { get; private set; }

    public override void Minimize() => IsMinimized = true;
    public override bool ShareFile(string path) => true;

    public override bool OpenAddress(string address)
    {
        openedAddresses.Add(address);
        return true;
    }

    public void Step(double delta)
    {
        seconds += delta;
        GameLoop.Advance(delta);
    }

    public override void Dispose()
    {
        window?.Dispose();
        SoleUse.Release();
        // A worker may still be writing into it.
        if (dataFolder is not null) Preferences.Rest(() => Directory.Delete(dataFolder, recursive: true));
        base.Dispose();
    }
}
