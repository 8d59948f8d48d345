using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Simulates a player who uses all devices at random and faster than menu pages open. Each run has its own seed.</summary>
internal sealed class QuickHands
{
    private const int Deeds = 14;

    private static readonly Key[] Keys = [Key.Escape, Key.Escape, Key.Escape, Key.Return, Key.Return, Key.Return, Key.DownArrow,
        Key.DownArrow, Key.UpArrow, Key.LeftArrow, Key.RightArrow];

    private static readonly DeviceControl[] Buttons = [DeviceControl.Action1, DeviceControl.Action1, DeviceControl.Action2,
        DeviceControl.Action2, DeviceControl.Action3, DeviceControl.Action4, DeviceControl.Start, DeviceControl.DPadDown,
        DeviceControl.DPadUp, DeviceControl.DPadLeft, DeviceControl.DPadRight];

    /// <summary>The menu pages on which series of random inputs start. Null stands for the first page.</summary>
    private static readonly string?[] Leaves = [null, "MENUITEM_AUDIO", "MENUITEM_CONTROLS", "MENUITEM_VIDEO"];

    private readonly SteppedGame game;
    private readonly MenuHand calm;
    private readonly long pad;
    private readonly string firstPage;
    private readonly List<(int Frames, Action LetGo)> held = [];
    private readonly List<string> deeds = [];
    private MenuManager? known;

    /// <param name="calm">Simulated player with a keyboard, who checks the menu after each run.</param>
    public QuickHands(SteppedGame game, MenuHand calm, string firstPage)
    {
        (this.game, this.calm, this.firstPage) = (game, calm, firstPage);
        pad = game.Host.FakeInput.Attach();
        game.Step(0.4);
    }

    private static bool IsOverLevel => SceneManager.IsLevelInGameWorld();

    private static MenuManager Menu => IsOverLevel ? IngameUIManager.PauseMenu! : SceneObject.Find("Main menu")!.Get<MenuManager>()!;

    private static bool IsAsked => Menu.GetInChildren<PopupMenuComponent>() is not null;

    /// <summary>Sends random input, and then checks that the menu still works.</summary>
    public void Run(int seed)
    {
        var random = new Random(seed);
        deeds.Clear();
        try
        {
            CloseWaysOut();
            var leaf = Leaves[random.Next(Leaves.Length)];
            if (leaf is not null)
            {
                Note(leaf);
                calm.Choose("MENUITEM_SETTINGS");
                calm.Choose(leaf);
            }

            for (var i = 0; i < Deeds; i++)
            {
                CloseWaysOut();
                Do(random);
                // Often two inputs occur within one frame, and the simulated player never waits for a page to open.
                Step(random.Next(4) == 0 ? 0 : random.Next(1, 10));
            }

            Step(40);
            Check();
        }
        catch (Exception error)
        {
            throw new InvalidOperationException($"Run {seed}: {string.Join(", ", deeds)}", error);
        }
    }

    private void Do(Random random)
    {
        var input = game.Host.FakeInput;
        var frames = random.Next(1, 5);
        switch (random.Next(9))
        {
            case 0:
                // Goes back several pages and immediately activates another item.
                for (var backs = random.Next(1, 4); backs > 0; backs--) Press(Key.Escape);
                Press(random.Next(3) == 0 ? Key.DownArrow : Key.Return);
                Press(Key.Return);
                break;
            case < 5:
                Press(Keys[random.Next(Keys.Length)]);
                break;
            case 5:
                var button = Buttons[random.Next(Buttons.Length)];
                Note($"{button}");
                input.Press(pad, button);
                held.Add((frames, () => input.Release(pad, button)));
                break;
            case < 8:
                if (Pick(random) is not var (name, place)) break;
                input.MoveMouse(place);
                var control = random.Next(6) switch
                {
                    < 3 => MouseControl.LeftButton, 3 => MouseControl.RightButton, _ => MouseControl.None,
                };
                Note($"{control} on {name}");
                if (control == MouseControl.None) break;
                if (random.Next(2) == 0) Step(1);
                input.Press(control);
                held.Add((frames, () => input.Release(control)));
                break;
            default:
                if (Pick(random) is not var (row, at)) break;
                Note($"finger on {row}");
                var finger = 100L + deeds.Count;
                input.Touch(finger, at);
                held.Add((frames, () => input.EndTouch(finger, at)));
                break;
        }

        void Press(Key key)
        {
            Note($"{key}");
            input.Press(key);
            Step(random.Next(1, 4));
            input.Release(key);
            Step(random.Next(0, 3));
        }
    }

    private void Note(string deed) => deeds.Add($"{Time.FrameCount}: {deed}");

    private static (string Name, Vector2 Place)? Pick(Random random)
    {
        var items = new List<MenuComponent>();
        Menu.GetAllInChildren(items);
        items.RemoveAll(static item => !item.IsInteractable);
        if (items.Count == 0) return null;
        var item = items[random.Next(items.Count)];
        return (item.Name, MenuHand.MiddleOf(item.Object));
    }

    private void Step(int frames)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            game.StepFrames(1);
            for (var i = held.Count - 1; i >= 0; i--)
            {
                var (left, letGo) = held[i];
                if (left > 1)
                {
                    held[i] = (left - 1, letGo);
                    continue;
                }

                letGo();
                held.RemoveAt(i);
            }
        }
    }

    /// <summary>Disables everything that leaves the menu, so that its items can be activated without effect.</summary>
    private void CloseWaysOut()
    {
        if (ReferenceEquals(known, Menu)) return;
        known = Menu;
        var loaders = new List<SceneLoaderPingable>();
        known.GetAllInChildren(loaders, includeInactive: true);
        foreach (var loader in loaders) loader.Destroy();
        // The hero could also walk out of the level, and the map would then wait for a key.
        foreach (var way in Arena.All<ChangeLevelPingable>()) way.Destroy();
        if (known.GetInChildren<QuickLoadPingable>(includeInactive: true) is { } loads) loads.Destroy();
        if (known.GetInChildren<GameExitMenuComponent>(includeInactive: true) is { } exit) exit.Object.SetActive(false);
        if (known.GetInChildren<AndroidBackButtonController>(includeInactive: true) is { } leaves)
            leaves.options.LOCALIZATION_acceptText = LocalizationID.EMPTY;
    }

    private void Check()
    {
        // The random input may have ended with another device. A key press shows the menu items for keyboards again.
        calm.Press(Key.F7);
        game.Step(0.4);
        if (IsOverLevel && !Menu.IsActive) calm.Pause();
        if (IsAsked) calm.Back();
        Assert.False(IsAsked, "The question stays.");
        calm.ReachAllRows();
        for (var steps = 0; steps < 5 && !calm.OpenPages.SequenceEqual([firstPage]); steps++) GoBack();

        Assert.Equal([firstPage], calm.OpenPages);
        Assert.Equal(IsOverLevel, TimeManager.IsPaused);
        calm.ReachAllRows();
        calm.Choose("MENUITEM_SETTINGS");
        calm.Choose("MENUITEM_CONTROLS");
        calm.ReachAllRows();
        var dead = new List<MenuComponent>();
        Menu.GetAllInChildren(dead);
        dead.RemoveAll(static item => item.IsInteractable || item is NavigationMenuComponent);
        Assert.Equal("", string.Join(", ", dead.Select(static item => item.Name)));
        GoBack();
        // The mouse selects an item. The keys must be able to move the selection away from there.
        game.Host.FakeInput.MoveMouse(MenuHand.MiddleOf(MenuHand.Find("MENUITEM_NAVIGATION_BACK")));
        game.Step(0.1);
        calm.ReachAllRows();
        calm.Back();
        Assert.Equal([firstPage], calm.OpenPages);
        if (!IsOverLevel) return;
        calm.Back();
        Assert.False(TimeManager.IsPaused || Menu.IsActive || !InputManager.GameAction.IsEnabled);
        calm.Pause();

        void GoBack()
        {
            calm.Back();
            // If there are unsaved changes, a question opens first. Once answered, the menu goes back by itself.
            if (IsAsked) calm.Back();
        }
    }
}
