using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

using Quenby.Launcher;

/// <summary>Simulates a player who uses the news screen with a single device.</summary>
internal sealed class NewsReader : IDisposable
{
    private readonly string device;
    private readonly long pad;

    public NewsReader(string device = "keys", IReadOnlyDictionary<string, byte[]>? files = null, GameWindow? window = null)
    {
        this.device = device;
        Game = new SteppedGame(window);
        Server = new ContentServer(files ?? Stand.Value);
        if (device == "pad") pad = Game.Host.FakeInput.Attach();
    }

    public static Lazy<Dictionary<string, byte[]>> Stand { get; } = new(NewsStand.Make);
    public SteppedGame Game { get; }
    public ContentServer Server { get; }

    /// <summary>All warnings and errors, including the launcher's.</summary>
    public string Complaints => string.Join('\n', Game.Log.Where(static entry => entry.Level != LogLevel.Info));

    public static bool IsOpen =>
        Navigation.IsActive && SceneObject.FindFirst<LandingUI>()?.GetInChildren<CanvasGroup>() is { Alpha: 1f };

    public static bool IsMenu => Scenes.Active.Name == "MainMenu" && ScreenFadeManager.ScreenFader is { T: 0f };

    /// <summary>Starts the game as players do, with the address of the given server.</summary>
    public void Start(string? address = null)
    {
        WholeGame.Launch();
        Game.Host.Arguments = ["vimbrel", "-news", address ?? Server.Address];
    }

    /// <summary>Runs frames until a condition is true. The server responds in real time, so the game waits for pending responses.</summary>
    public void Until(Func<bool> isTrue, double atMost = 20.0)
    {
        for (var passed = 0.0; !isTrue(); passed += 1.0 / 60.0)
        {
            if (passed > atMost)
                throw new TimeoutException(
                    $"The condition isn't true after {atMost} s. Scene: {Scenes.Active}. Log:\n{string.Join('\n', Game.Log.TakeLast(8))}");
            Pass();
        }
    }

    public void Wait(double seconds)
    {
        for (var passed = 0.0; passed < seconds; passed += 1.0 / 60.0) Pass();
    }

    /// <summary>Clicks or taps an entry, or selects it and presses a button.</summary>
    public void Choose(SceneObject entry)
    {
        if (device is "mouse" or "touch")
        {
            Point(entry);
            return;
        }

        for (var steps = 0; steps < 12 && !ReferenceEquals(Navigation.Highlight, entry); steps++) GoTowards(entry);
        Press(Key.Return, DeviceControl.Action1);
    }

    public void Unplug() => Game.Host.FakeInput.Detach(pad);

    public void Back() => Press(Key.Escape, DeviceControl.Action2);

    public void Press(Key key, DeviceControl control)
    {
        var input = Game.Host.FakeInput;
        if (device == "pad") input.Press(pad, control);
        else input.Press(key);
        Wait(0.03);
        if (device == "pad") input.Release(pad, control);
        else input.Release(key);
        Wait(0.2);
    }

    public static SceneObject Entry<T>(Func<T, bool>? isMeant = null) where T : Component
    {
        var found = new List<T>();
        SceneObject.FindAll(found);
        return found.First(isMeant ?? (static _ => true)).Object;
    }

    public void Dispose()
    {
        Game.Dispose();
        Server.Dispose();
    }

    private void GoTowards(SceneObject entry)
    {
        var way = entry.Transform.Position - Navigation.Highlight!.Transform.Position;
        if (MathF.Abs(way.y) < 40f) Press(way.x > 0f ? Key.D : Key.A, way.x > 0f ? DeviceControl.DPadRight : DeviceControl.DPadLeft);
        else Press(way.y > 0f ? Key.W : Key.S, way.y > 0f ? DeviceControl.DPadUp : DeviceControl.DPadDown);
    }

    private void Point(SceneObject entry)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)entry.Transform).GetWorldCorners(corners);
        var middle = (Vector2)((corners[0] + corners[2]) * 0.5f);
        var input = Game.Host.FakeInput;
        if (device == "touch")
        {
            input.Touch(1, middle);
            Wait(0.06);
            input.EndTouch(1, middle);
        }
        else
        {
            input.MoveMouse(middle + Vector2.One);
            Wait(0.02);
            input.MoveMouse(middle);
            Wait(0.05);
            input.Press(MouseControl.LeftButton);
            Wait(0.03);
            input.Release(MouseControl.LeftButton);
        }

        Wait(0.2);
    }

    private void Pass()
    {
        Thread.Sleep(1);
        while (Server.IsBusy) Thread.Sleep(1);
        Game.StepFrames(1);
    }
}
