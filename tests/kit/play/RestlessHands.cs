using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Simulates an impatient player: within a second after each use of an object, he attacks, dodges, opens the inventory or pauses. He
/// repeats a use without effect.
/// </summary>
public sealed class RestlessHands : Hands
{
    private const double Thumb = 0.05;

    private readonly SteppedGame game;
    private readonly Random random;
    private readonly PadHands pad;
    private readonly HashSet<DeviceControl> held = [];
    private double now, dueAt = double.PositiveInfinity, letsGoAt = double.PositiveInfinity;
    private DeviceControl deed;
    private Vector3 way, lastPlace;
    private (Vector3 Place, Vector3 Way, InventoryItemType? Given, bool IsBlow)? used;
    private double pressedAt;
    private bool isTrying;

    public RestlessHands(SteppedGame game, int seed)
    {
        (this.game, random, pad) = (game, new Random(seed), new PadHands(game.Host.FakeInput));
        Player = new Rehearsal(game, device: this) { Frame = Step, WhenNothingHappens = TryAgain };
    }

    public Rehearsal Player { get; }

    /// <summary>
    /// The objects that he uses or strikes ten times in a row instead, by parts of their names, and the seconds between two presses.
    /// </summary>
    public (string[] Names, double Pause)? Insists { get; init; }

    /// <summary>Descriptions of the additional inputs, with their positions.</summary>
    public List<string> Deeds { get; } = [];

    public override void Steer(Vector3 way) => pad.Steer(this.way = way);

    public override void Button(DeviceControl button, bool isDown)
    {
        pad.Button(button, isDown);
        pressedAt = now;
        if (isDown) held.Add(button);
        else if (held.Remove(button))
        {
            if (Insists is var (names, seconds)) Insist(button, names, seconds);
            else if (button == DeviceControl.Action1) GrowRestless();
        }

        // Attacks outside of fights are remembered like the use of objects. If such an attack has missed its target in the level, it can be
        // repeated.
        if (isDown && button == DeviceControl.Action3 && PlayerManager.PlayerExists && !CombatManager.InCombat)
            used = (PlayerManager.Position, PlayerManager.Forward, null, IsBlow: true);
        if (!isDown || button != DeviceControl.Action1 || PlayerManager.Interact?.NearestInteractable is not { } thing) return;
        if (PlayerManager.IsInventoryOpen)
            used = (PlayerManager.Position, PlayerManager.Forward, PlayerManager.Inventory!.ActiveItem, IsBlow: false);
        else if (thing.CanUse) used = (PlayerManager.Position, PlayerManager.Forward, null, IsBlow: false);
    }

    private void Insist(DeviceControl button, string[] names, double pause)
    {
        if (FindTarget(button) is not { } target || !Array.Exists(names, target.Contains)) return;
        Deeds.Add($"{button} ten times with {pause} s in between: {target}");
        for (var presses = 1; presses < 10 && PlayerManager.PlayerExists && !SceneManager.IsUnderWay; presses++)
        {
            game.Step(pause);
            pad.Button(button, true);
            game.Step(Thumb);
            pad.Button(button, false);
        }

        game.Step(pause);
    }

    /// <summary>Returns the name of the object that the hero uses, or that he strikes.</summary>
    private static string? FindTarget(DeviceControl button) => button switch
    {
        DeviceControl.Action1 when PlayerManager.PlayerExists => PlayerManager.Interact?.NearestInteractable?.Name,
        DeviceControl.Action3 when PlayerManager.PlayerExists => HarmableManager.Instance.OfType<HitableStateBehaviour>()
            .Where(static target => target.IsHarmable && target.Bounds.SqrDistance(PlayerManager.Position) < 4f)
            .MinBy(static target => target.Bounds.SqrDistance(PlayerManager.Position))?.Name,
        _ => null,
    };

    private void GrowRestless()
    {
        if (double.IsFinite(dueAt) || double.IsFinite(letsGoAt)) return;
        dueAt = now + 0.02 + random.NextDouble() * 0.98;
        deed = random.Next(8) switch
        {
            < 4 => DeviceControl.Action3, < 6 => DeviceControl.Action2, 6 => DeviceControl.Action4, _ => DeviceControl.Start,
        };
    }

    private void Step(double seconds)
    {
        now += seconds;
        if (now >= letsGoAt)
        {
            letsGoAt = double.PositiveInfinity;
            if (!held.Contains(deed)) pad.Button(deed, false);
        }

        if (now >= dueAt && held.Count == 0)
        {
            dueAt = double.PositiveInfinity;
            if (PlayerManager.PlayerExists && !SceneManager.IsUnderWay && !TimeManager.IsPaused) Fidget();
        }

        game.Host.Step(seconds);
    }

    private void Fidget()
    {
        Deeds.Add($"{deed} at {PlayerManager.Position}");
        if (deed is DeviceControl.Action2 or DeviceControl.Action3)
        {
            pad.Button(deed, true);
            letsGoAt = now + Thumb;
            return;
        }

        // The inventory and the pause menu stop the game, so the regular input stops meanwhile.
        pad.Steer(default);
        Tap();
        // The pause menu can't open before the screen has faded in.
        for (var waits = 0; waits < 10 && !TimeManager.IsPaused; waits++) game.Step(0.1);
        for (var tries = 0; tries < 5 && TimeManager.IsPaused; tries++) Tap();
        pad.Steer(way);

        void Tap()
        {
            pad.Button(deed, true);
            game.Step(Thumb);
            pad.Button(deed, false);
            game.Step(0.4);
        }
    }

    /// <summary>Returns to the last used object and uses it again, unless the simulated player is busy.</summary>
    private void TryAgain()
    {
        var hasMoved = (PlayerManager.Position - lastPlace).Length > 0.5f;
        lastPlace = PlayerManager.Position;
        if (isTrying || hasMoved || used is not var (place, towards, given, isBlow) || now < pressedAt + 3.0
            || !PlayerManager.CanWalk || SceneManager.IsUnderWay || CombatManager.InCombat) return;
        isTrying = true;
        Deeds.Add($"tries again at {place}");
        // If the use button is held, it is released before the hero walks to the position, and pressed again there.
        var (before, holds) = (way, held.Contains(DeviceControl.Action1));
        if (holds) Button(DeviceControl.Action1, isDown: false);
        try
        {
            Player.Go(place.x, place.z, 3.0);
            Player.Face(place.x + towards.x, place.z + towards.z);
            if (holds) Button(DeviceControl.Action1, isDown: true);
            else if (isBlow) Player.Strike();
            else if (given is not { } item) Player.Use();
            else if (InventoryManager.Instance!.ContainsInventoryItem(item)) Player.Give(item);
            Player.Wait(1.0);
        }
        catch (TimeoutException)
        {
            // A time-out isn't an error here: the first use of the object has had an effect, so that the hero can no longer reach the
            // position.
        }

        if (holds && !held.Contains(DeviceControl.Action1)) Button(DeviceControl.Action1, isDown: true);

        Steer(before);
        isTrying = false;
    }
}
