using System;
using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher.Tests;

/// <summary>A game of which the launcher knows no more than of any other.</summary>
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

    /// <summary>How often the launcher has handed back.</summary>
    public int Returns { get; private set; }

    /// <summary>The first so many fail.</summary>
    public int BrokenReturns { get; set; }

    public Task<ILauncherBridge> Initialize() => Task.FromResult<ILauncherBridge>(this);

    public void ReturnToGame()
    {
        if (++Returns <= BrokenReturns) throw new InvalidOperationException("Not now.");
    }

    public void Activate() => ActivateNews?.Invoke();
    public void Press(InputNavigation input) => Navigate?.Invoke(input);
}
