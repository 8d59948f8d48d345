using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Simulates a player with a single device in a menu. Finds menu items by their texts and only uses input, no calls.</summary>
internal sealed class MenuHand
{
    private readonly SteppedGame game;
    private readonly long pad;
    private string device;

    private MenuHand(SteppedGame game, string device)
    {
        (this.game, this.device) = (game, device);
        if (device == "pad") pad = Input.Attach();
    }

    /// <summary>The titles of the open pages, from left to right.</summary>
    public string[] OpenPages =>
        [.. Pages.Where(static page => page.IsActiveAndEnabled && page.interpolator.t == 1f)
            .OrderBy(static page => page.Transform.Position.x).Select(static page => page.Transform.Parent!.Name)];

    private FakeInput Input => game.Host.FakeInput;

    private static List<MenuContainer> Pages
    {
        get
        {
            var pages = new List<MenuContainer>();
            SceneObject.FindAll(pages);
            return pages;
        }
    }

    /// <summary>Starts the built game in its main menu and passes the title screen.</summary>
    public static MenuHand Open(SteppedGame game, string device)
    {
        WholeGame.Launch("MainMenu");
        return PassTitle(game, device);
    }

    /// <summary>Starts the built game in a level.</summary>
    public static MenuHand Begin(SteppedGame game, string device, string level)
    {
        WholeGame.Launch(level);
        var hand = new MenuHand(game, device);
        hand.Arrive();
        // The level can only be restarted once the player has control.
        hand.Until(static () => SaveManager.CanRestart);
        return hand;
    }

    /// <summary>Waits for the title screen and continues from there.</summary>
    public static MenuHand PassTitle(SteppedGame game, string device, MenuHand? known = null)
    {
        var hand = known ?? new MenuHand(game, device);
        var titles = new List<LogoMenuComponent>();
        for (var frames = 0; frames < 1500 && !titles.Exists(static title => title.CanAdvance); frames++)
        {
            game.StepFrames(1);
            SceneObject.FindAll(titles);
        }

        hand.GoOn();
        game.Step(0.8);
        return hand;
    }

    /// <summary>Selects a menu item by its text and activates it.</summary>
    public void Choose(string text)
    {
        var row = Find(text);
        if (device is "keys" or "pad")
        {
            Reach(row);
            Press(Key.Return, DeviceControl.Action1);
        }
        else
        {
            Point(row);
        }

        game.Step(0.4);
    }

    /// <summary>Checks that each item of the open page can be selected, without activating any.</summary>
    public void ReachAllRows()
    {
        var rows = new List<MenuComponent>();
        Pages.Where(static page => page.IsActiveAndEnabled).MaxBy(static page => page.Transform.Position.x)!.GetAllInChildren(rows);
        foreach (var row in rows.Where(static row => row.IsInteractable)) Reach(row.Object);
    }

    public void Back()
    {
        if (device is "mouse" or "touch") Point(Find("MENUITEM_NAVIGATION_BACK"));
        else Press(Key.Escape, DeviceControl.Action2);
        game.Step(0.4);
    }

    /// <summary>Goes back with the device's own button, wherever the selection is.</summary>
    public void Cancel()
    {
        if (device == "mouse")
        {
            Input.Press(MouseControl.RightButton);
            game.StepFrames(2);
            Input.Release(MouseControl.RightButton);
        }
        else
        {
            Press(Key.Escape, DeviceControl.Action2);
        }

        game.Step(0.4);
    }

    /// <summary>Selects a setting and presses a key to change it.</summary>
    public void Change(string text, Key key)
    {
        Reach(Find(text));
        Press(key, DeviceControl.DPadRight);
        game.Step(0.4);
    }

    public void Keep() => UseFoot("MENUITEM_NAVIGATION_APPLY", DeviceControl.Action3);
    public void Defaults() => UseFoot("MENUITEM_NAVIGATION_DEFAULTS", DeviceControl.Action4);

    /// <summary>
    /// Uses an item in the bottom row of the menu. With a gamepad, presses the item's own button; with other devices, selects the item.
    /// </summary>
    private void UseFoot(string text, DeviceControl control)
    {
        if (device == "pad") Press(Key.None, control);
        else Choose(text);
        game.Step(0.4);
    }

    /// <summary>Disconnects the gamepad, and continues with the keyboard.</summary>
    public void Unplug()
    {
        Input.Detach(pad);
        device = "keys";
        game.Step(0.2);
    }

    /// <summary>Waits until a level has opened, and leaves the load screen as soon as possible.</summary>
    public void Arrive() => Until(() =>
    {
        if (SceneManager.State == SceneManager.SceneState.TargetSceneReady) GoOn();
        return SceneManager.IsLevelInGameWorld() && !SceneManager.IsUnderWay && ScreenFadeManager.ScreenFader is { T: 0f };
    });

    /// <summary>
    /// Opens the pause menu of a level. No mouse button does this, so the keyboard is used. A touch screen has a button in the upper right
    /// corner.
    /// </summary>
    public void Pause()
    {
        if (device == "touch") Point(new Vector2(Display.Width - 0.07f * Display.Height, 0.93f * Display.Height));
        else Press(Key.Escape, DeviceControl.Start);
        game.Step(0.4);
        // If the hero has just died, the menu opens only when the level is visible again.
        Until(() => OpenPages.Length > 0);
    }

    public void Until(Func<bool> isTrue)
    {
        for (var frames = 0; !isTrue(); frames++)
        {
            if (frames > 900)
                throw new TimeoutException(
                    $"The condition isn't true after {frames} frames. Scene: {Scenes.Active}, state: {SceneManager.State}, "
                    + $"transition: {SceneManager.CurrentWay}. Log:\n" + string.Join('\n', game.Log.TakeLast(5)));
            game.StepFrames(1);
        }
    }

    public static SceneObject Find(string text)
    {
        var items = new List<MenuComponent>();
        SceneObject.FindAll(items);
        return items.First(item => (string)item.LOCALIZATION_text == text && item.IsActiveAndEnabled && item.IsInteractable).Object;
    }

    private void Reach(SceneObject row)
    {
        if (device is "keys" or "pad")
        {
            for (var steps = 0; steps < 20 && !ReferenceEquals(Selection.Current, row); steps++) MoveTowards(row);
        }
        else if (device == "mouse")
        {
            Input.MoveMouse(MiddleOf(row));
            game.StepFrames(3);
        }
        else
        {
            // The touch ends at another position, so that the item isn't activated.
            Input.Touch(1, MiddleOf(row));
            game.StepFrames(2);
            Input.EndTouch(1, default);
            game.StepFrames(2);
        }

        Assert.Same(row, Selection.Current);
    }

    private void MoveTowards(SceneObject row)
    {
        var way = row.Transform.Position - (Selection.Current?.Transform.Position ?? row.Transform.Position + Vector3.Up);
        if (MathF.Abs(way.y) < 1f) Press(way.x > 0f ? Key.D : Key.A, way.x > 0f ? DeviceControl.DPadRight : DeviceControl.DPadLeft);
        else Press(way.y > 0f ? Key.W : Key.S, way.y > 0f ? DeviceControl.DPadUp : DeviceControl.DPadDown);
    }

    /// <summary>Presses any button to continue to the next screen.</summary>
    private void GoOn()
    {
        if (device is "mouse" or "touch") Point(new Vector2(640f, 360f));
        else Press(Key.Return, DeviceControl.Action1);
    }

    public void Press(Key key) => Press(key, DeviceControl.None);

    private void Press(Key key, DeviceControl control)
    {
        if (device == "pad") Input.Press(pad, control);
        else Input.Press(key);
        game.StepFrames(1);
        if (device == "pad") Input.Release(pad, control);
        else Input.Release(key);
        game.StepFrames(2);
    }

    /// <summary>Clicks or taps the centre of a menu item.</summary>
    private void Point(SceneObject row, double seconds = 0.0)
    {
        Point(MiddleOf(row));
        game.Step(seconds);
    }

    public static Vector2 MiddleOf(SceneObject row)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)row.Transform).GetWorldCorners(corners);
        return (Vector2)((corners[0] + corners[2]) * 0.5f);
    }

    private void Point(Vector2 middle)
    {
        if (device != "touch")
        {
            // A hidden cursor only reappears when the mouse moves.
            Input.MoveMouse(middle + Vector2.One);
            game.StepFrames(1);
            Input.MoveMouse(middle);
            game.StepFrames(3);
            Input.Press(MouseControl.LeftButton);
            game.StepFrames(2);
            Input.Release(MouseControl.LeftButton);
        }
        else
        {
            Input.Touch(1, middle);
            game.StepFrames(4);
            Input.EndTouch(1, middle);
        }

        game.StepFrames(2);
    }
}
