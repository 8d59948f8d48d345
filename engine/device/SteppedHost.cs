using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>
/// A simulated host for tests. Its clock advances only when the caller requests it, and sound is only mixed, not played. There are no
/// graphics unless a window is provided.
/// </summary>
public sealed class SteppedHost(GameWindow? window = null) : Host
{
    private readonly List<string> openedAddresses = [];
    private string? dataFolder;
    private double seconds;

    public override double Seconds => seconds;

    /// <summary>The simulated refresh rate of the display in hertz.</summary>
    public double Screen { get; set; }

    public override double RefreshRate => Screen;

    /// <summary>The simulated processing time of a frame in seconds.</summary>
    public double Work { get; set; }

    public override double FrameWork => Work;

    /// <summary>
    /// Whether content is loaded on worker threads. Off by default, so that loading takes the same number of frames in every run.
    /// </summary>
    public bool HasWorkers { get; set; }

    public override bool WorksInBackground => HasWorkers;

    /// <summary>A temporary folder that is deleted with the host.</summary>
    public override string DataFolder => dataFolder ??= Directory.CreateTempSubdirectory("vimbrel-").FullName;

    public override IReadOnlyList<string> CommandLine => Arguments;
    public IReadOnlyList<string> Arguments { get; set; } = ["vimbrel"];

    /// <summary>The addresses opened in the browser or app store.</summary>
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
        // Waits for a worker thread that may still be writing to the folder.
        if (dataFolder is not null) Preferences.Rest(() => Directory.Delete(dataFolder, recursive: true));
        base.Dispose();
    }
}
