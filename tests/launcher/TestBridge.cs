using System;
using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher.Tests;

/// <summary>Simulates the game for the launcher.</summary>
public sealed class TestBridge : Component, ILauncherBridge
{
    public event Action? ActivateNews;
    public event Action<InputNavigation>? Navigate;

    public HashSet<string> Tags { get; } = [];
    public CultureInfo Language { get; set; } = CultureInfo.GetCultureInfo("en");
    public string ServerPath { get; set; } = "";
    public AudioVolumes AudioVolumes { get; set; } = new(0.5f, 0.5f);
    public ILinkParser? LinkParser => null;
    public bool IsLauncherEnabled { get; set; }

    /// <summary>How often the launcher has returned to the game.</summary>
    public int Returns { get; private set; }

    /// <summary>How many returns to the game throw an exception before one succeeds.</summary>
    public int BrokenReturns { get; set; }

    /// <summary>Completes when the game has connected. The real game first looks up the server's settings, which takes some frames.</summary>
    public Task Connected { get; set; } = Task.CompletedTask;

    public async Task<ILauncherBridge> Initialize()
    {
        await Connected;
        return this;
    }

    public void ReturnToGame()
    {
        if (++Returns <= BrokenReturns) throw new InvalidOperationException("This is a test exception.");
    }

    public void Activate() => ActivateNews?.Invoke();
    public void Press(InputNavigation input) => Navigate?.Invoke(input);
}
