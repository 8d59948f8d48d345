using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Simulates a curious player, who uses, strikes, pushes and gives whatever is within reach, in any order. If he is restless, he also runs
/// away at once, and is interrupted at any frame: he dies, loads the checkpoint, restarts the level or quits the game, or the power fails.
/// </summary>
internal sealed class Meddler
{
    private const double Frame = 1.0 / 30.0;

    /// <summary>Longest time in seconds for a walk to an object.</summary>
    private const double LongestWalk = 25.0;

    /// <summary>Longest time in seconds for which something can be wrong while the hero can walk, such as the end of a scene.</summary>
    private const double LongestFault = 20.0;

    /// <summary>Longest time in seconds for which he fights without a pause.</summary>
    private const double LongestFight = 12.0;

    /// <summary>Distance in metres from which he can strike an enemy.</summary>
    private const float Blade = 2f;

    private readonly SteppedGame game;
    private readonly SceneEntryPoint entry;
    private readonly Random random;
    private readonly SceneIdentifier next;
    private readonly Queue<string> deeds = new();
    private readonly Dictionary<string, int> timesUsed = [];
    private List<(SceneEntryPoint Entry, Vector3 Place)> doors = [];
    private Vector3 lastPlace;
    private double interruptedAt;
    private double wrongFor;

    /// <param name="entry">The entrance of the room in which he plays. When he has left the room, he returns.</param>
    /// <param name="next">The room to which he wants to get. He seldom takes other ways out.</param>
    public Meddler(SteppedGame game, SceneEntryPoint entry, SceneIdentifier next, int seed)
    {
        (this.game, this.entry, this.next, random) = (game, entry, next, new Random(seed));
        Player = NewPlayer();
        interruptedAt = ChooseInterruption();
    }

    public Rehearsal Player { get; private set; }

    /// <summary>Seconds of game time since he began.</summary>
    public double Seconds { get; private set; }

    /// <summary>Whether he is interrupted, and interrupts himself.</summary>
    public bool IsRestless { get; set; } = true;

    /// <summary>
    /// Takes the next step of a solution that he knows, from wherever things are. Returns false if he can go on without it.
    /// </summary>
    public Func<bool> Solution { get; set; } = static () => false;

    /// <summary>Whether he has what he came for. Before that, he only leaves the room by chance.</summary>
    public Func<bool> IsReady { get; set; } = static () => true;

    /// <summary>The latest deeds, for error messages.</summary>
    public IEnumerable<string> Deeds => deeds;

    private static Interactable? Near => PlayerManager.Interact?.NearestInteractable;

    /// <summary>Whether the hero can walk to a place now.</summary>
    public static bool CanReach(Vector3 place) => Scout.Find(PlayerManager.Position, place).Count > 0
        && Navigation.FindNearest(place, 0.6f, out var ground) && MathF.Abs(ground.Position.y - place.y) < 0.5f;

    /// <summary>Returns a place from which the hero can use an object now, or null.</summary>
    /// <param name="nodes">The object's nodes, in the order in which they are tried.</param>
    public static Vector3? FindPlace(IEnumerable<InteractNode> nodes)
    {
        foreach (var node in nodes)
        {
            // Some objects stand beside the navmesh, and are used from its border.
            var place = node.MoveDestination;
            if (node.IsActive && node.Object.ActiveInHierarchy && Navigation.FindNearest(place, 0.8f, out var ground)
                && MathF.Abs(ground.Position.y - place.y) < 0.5f && CanReach(ground.Position)) return ground.Position;
        }

        return null;
    }

    /// <summary>Plays until a condition is true. Returns false if it still isn't after the given number of seconds.</summary>
    /// <param name="isDone">Only called while the hero is in a room.</param>
    public bool Play(Func<bool> isDone, double seconds)
    {
        var isStuck = false;
        for (var end = Seconds + seconds; Seconds < end;)
        {
            try
            {
                if (isStuck) RunAway();
                isStuck = false;
                Settle();
                if (isDone()) return true;
                if (SceneManager.Scene == SceneManager.GetScene(entry)) Act();
                else Return();
            }
            catch (TimeoutException late)
            {
                // Enemies, machines and toys that lie around can stop him anywhere. Like a player, he tries another direction then.
                Note(late.Message);
                isStuck = true;
            }
            catch (InterruptionException)
            {
                Interrupt();
            }

            Player.LetGo();
        }

        return false;
    }

    private Rehearsal NewPlayer() => new(game, Frame)
    {
        Frame = seconds =>
        {
            Seconds += seconds;
            game.Host.Step(seconds);
            if (PlayerManager.PlayerExists && !SceneManager.IsUnderWay && SceneManager.Scene == SceneManager.GetScene(entry))
                lastPlace = PlayerManager.Position;
            Judge(seconds);
            if (IsRestless && Seconds > interruptedAt) throw new InterruptionException();
        },
        KeepsSaves = false,
    };

    /// <summary>Throws an exception if the hero can walk, but something from an interrupted scene has stayed.</summary>
    private void Judge(double seconds)
    {
        var fault = !PlayerManager.PlayerExists || SceneManager.IsUnderWay || TimeManager.IsPaused || !PlayerManager.CanWalk ? null
            : !IngameUIManager.UIEnabled ? "The HUD is hidden."
            : IngameUIManager.BlackBars is { Cover: > 0f } ? "The black bars are still there."
            : !Navigation.FindNearest(PlayerManager.Position, 0.5f, out _) ? "The hero doesn't stand on the ground." : null;
        wrongFor = fault is null ? 0.0 : wrongFor + seconds;
        if (wrongFor > LongestFault) throw new InvalidOperationException(fault);
    }

    private void Note(string what)
    {
        deeds.Enqueue($"{Seconds:0} s, {(PlayerManager.PlayerExists ? PlayerManager.Position : default)}: {what}");
        if (deeds.Count > 40) deeds.Dequeue();
    }

    /// <summary>Waits until the hero can act, and presses the use button now and then, because maps and texts wait for it.</summary>
    private void Settle()
    {
        for (var waits = 1; SceneManager.IsUnderWay || TimeManager.IsPaused || !PlayerManager.PlayerExists || !PlayerManager.CanWalk;
            waits++)
        {
            if (waits > 400) throw new InvalidOperationException($"The hero can't walk any more: {PlayerManager.State}");
            if (TimeManager.IsPaused && !SceneManager.IsUnderWay)
                Player.Press(waits % 2 == 0 ? DeviceControl.Start : DeviceControl.Action2);
            else if (SceneManager.IsUnderWay || waits % 12 == 0) Player.Use();
            Player.Wait(0.25);
        }
    }

    /// <summary>Comes back into the room by the door through which he left it.</summary>
    private void Return()
    {
        var back = doors.Count > 0 ? doors.MinBy(door => (door.Place - lastPlace).SqrLength).Entry : entry;
        Note($"comes back from {SceneManager.Scene} by {back}");
        Player.Wait(random.NextDouble() * 3.0);
        if (!SceneManager.IsUnderWay) FirstVisit.Enter(game, back);
    }

    private void Act()
    {
        doors = Arena.All<LevelStartRelay>().FindAll(static door => door.entryPoints.Length == 1)
            .ConvertAll(static door => (door.entryPoints[0], door.Transform.Position));
        if (!IsRestless || random.Next(2) == 0) PlayerManager.Health!.Heal(2);
        if ((!IsRestless || random.Next(8) == 0) && Solution()) Note("has taken a step of the solution");
        else if (CanFight() && random.Next(12) != 0) Fight();
        else if (random.Next(IsReady() ? 4 : 20) != 0 || !TryExit())
            switch (random.Next(IsRestless ? 90 : 80))
            {
                case < 48: Use(); break;
                case < 68: Strike(); break;
                case < 80: Roam(); break;
                default: Idle(); break;
            }
    }

    /// <summary>Whether he can get to an enemy. He would wait in vain for those that stay on the far side of a river.</summary>
    private static bool CanFight()
    {
        if (!CombatManager.InCombat) return false;
        var reach = Scout.Reach(PlayerManager.Position);
        // A fight with a boss is started by a component of the level, which isn't at the boss's position.
        return CombatManager.Instance!.Combatants.Any(enemy => enemy is CombatPingable || (enemy.Transform.Exists()
            && Array.Exists(reach, place => VectorUtility.DistanceXZ(place, enemy.Transform.Position) < Blade)));
    }

    private void Fight()
    {
        Note("fights");
        var (end, post) = (Seconds + LongestFight, PlayerManager.Position);
        var (fighter, fencer) = (new Fighter(Player), new Fencer(Player));
        var areSmall = Arena.All<Rat>().Count > 0 || SpiderManager.Instance.ActiveSpiders.Count > 0;
        Player.Until(() =>
        {
            // He also stops when he has left the room, because the map waits for a button.
            if (Seconds > end || !CombatManager.InCombat || SceneManager.IsUnderWay) return true;
            if (areSmall) fighter.Act(post);
            else fencer.Act(post);
            return false;
        }, "a pause");
        Player.Steer(default);
    }

    /// <summary>Takes a way out that is free. Returns false if there is none.</summary>
    private bool TryExit()
    {
        foreach (var exit in Crossings.Exits().OrderBy(_ => random.Next()).ToArray())
        {
            if (SceneManager.GetScene(exit.To) != next && (!IsRestless || random.Next(8) != 0)) continue;
            var door = exit.Door.Position;
            var edge = Navigation.FindNearest(door, 3f, out var ground) ? ground.Position : door;
            if (!CanReach(edge)) continue;
            Note($"takes the way to {exit.To}");
            Player.Walk(edge, near: 0.4f, LongestWalk);
            Player.Steer((door - PlayerManager.Position).x0z());
            Player.Wait(1.5);
            return true;
        }

        return false;
    }

    private void Use()
    {
        var things = Arena.All<Interactable>().FindAll(static thing => thing.CanInteract);
        foreach (var thing in things.OrderBy(Prefer))
        {
            if (FindPlace(thing.InteractNodes.OrderBy(_ => random.Next())) is not { } place) continue;
            Player.Walk(place, atMost: LongestWalk);
            if (SceneManager.IsUnderWay) return;
            Player.Face(thing.Position.x, thing.Position.z);
            Player.Wait(0.1);
            if (Near is not { } near) return;
            timesUsed[near.Name] = timesUsed.GetValueOrDefault(near.Name) + 1;
            if (near.CanReceiveItem && Choose(near) is { } item)
            {
                Note($"gives {item} to {near.Name}");
                Player.Give(item);
                Player.Wait(0.5);
                return;
            }

            if (!near.CanUse) return;
            Note($"uses {near.Name}");
            Handle(near);
            if (IsRestless && random.Next(2) == 0) RunAway();
            else Player.Wait(random.NextDouble() * 3.0);
            return;
        }
    }

    /// <summary>
    /// Returns a random number that grows with the times that he has used or struck an object. It grows only up to a limit. Otherwise, he
    /// wouldn't come back for a long time to an object on which he has spent minutes, even if he needs it now.
    /// </summary>
    private double Tire(Component thing) => Math.Min(timesUsed.GetValueOrDefault(thing.Name), 10) * 0.3 + random.NextDouble();

    /// <summary>Like <see cref="Tire"/>, but often lowest for objects that need one of his items.</summary>
    private double Prefer(Interactable thing) =>
        !IsRestless && random.Next(2) == 0 && InventoryManager.Instance!.publicInventoryItems.Exists(thing.CanReceiveThisItem) ? -1.0
            : Tire(thing);

    private InventoryItemType? Choose(Interactable thing)
    {
        var items = InventoryManager.Instance!.publicInventoryItems;
        if (items.Count == 0 || (IsRestless && random.Next(4) == 0)) return null;
        var fits = items.Where(thing.CanReceiveThisItem).ToArray();
        return fits.Length > 0 ? fits[0] : items[random.Next(items.Count)];
    }

    private void Handle(Interactable thing)
    {
        var end = Seconds + 1.0 + random.NextDouble() * (thing.UseType == UseType.Push ? 8.0 : 5.0);
        switch (thing.UseType)
        {
            case UseType.Push:
                Player.Drag(Quaternion.Euler(0f, random.Next(4) * 90f, 0f) * Vector3.Forward, IsOver, "he lets go");
                break;
            case UseType.TurnHandle or UseType.TurnHandleSlow:
                Player.HoldUse(IsOver, "he lets go");
                break;
            default:
                Player.Use();
                break;
        }

        bool IsOver() => Seconds > end || SceneManager.IsUnderWay;
    }

    private void RunAway()
    {
        Player.Steer(Quaternion.Euler(0f, random.Next(8) * 45f, 0f) * Vector3.Forward);
        if (random.Next(2) == 0) Player.Tap(DeviceControl.Action2);
        Player.Wait(random.NextDouble() * 2.0);
    }

    private void Strike()
    {
        var reach = Scout.Reach(PlayerManager.Position);
        var targets = HarmableManager.Instance.OfType<HitableStateBehaviour>()
            .Where(static target => target.IsHarmable && HarmableManager.HasBody(target));
        foreach (var target in targets.OrderBy(Tire).ToArray())
        {
            var middle = target.Bounds.center with { y = PlayerManager.Position.y };
            var size = MathF.Min(MathF.Max(target.Bounds.extents.x, target.Bounds.extents.z), 0.6f);
            // Usually the hero stands close to the target. From farther away, only a charged attack may reach it.
            var away = (size + 0.7f) * (1f + 1.6f * random.NextSingle() * random.NextSingle());
            for (var turn = random.Next(8); turn < 16; turn++)
            {
                var place = middle + Quaternion.Euler(0f, turn * 45f, 0f) * Vector3.Forward * away;
                if (!Array.Exists(reach, here => VectorUtility.DistanceXZ(here, place) < 0.2f)) continue;
                Player.Walk(place, atMost: LongestWalk);
                if (SceneManager.IsUnderWay) return;
                Player.Face(middle.x, middle.z);
                Note($"strikes {target.Name}");
                timesUsed[target.Name] = timesUsed.GetValueOrDefault(target.Name) + 1;
                if (random.Next(3) == 0) Player.HoldBlow();
                else Player.Strike(1 + random.Next(4));
                return;
            }
        }
    }

    private void Roam()
    {
        if (random.Next(3) == 0)
        {
            Player.Steer(Quaternion.Euler(0f, random.Next(4) * 90f, 0f) * Vector3.Forward);
            Player.Wait(0.5 + random.NextDouble() * 2.0);
            return;
        }

        var places = Scout.Reach(PlayerManager.Position);
        Player.Walk(places[random.Next(places.Length)], atMost: LongestWalk);
    }

    /// <summary>Does nothing useful for a while.</summary>
    private void Idle()
    {
        switch (random.Next(3))
        {
            case 0:
                Note("saves and loads");
                Player.GoBack();
                break;
            case 1:
                Player.Press(DeviceControl.Start);
                Player.Wait(0.6);
                Player.Press(DeviceControl.Start);
                break;
            default:
                Player.Wait(random.NextDouble() * 20.0);
                break;
        }
    }

    /// <summary>Returns the time of the next interruption: in a fraction of a second or up to a minute, 15 s on average.</summary>
    private double ChooseInterruption() => Seconds + Math.Pow(60.0, random.NextDouble());

    /// <summary>Interrupts the game in the current frame, whatever the hero is doing.</summary>
    private void Interrupt()
    {
        interruptedAt = ChooseInterruption();
        Player.LetGo();
        switch (random.Next(5))
        {
            case 0:
                Note("dies");
                PlayerManager.Health?.Hit(100, overrideDamageTime: true);
                break;
            case 1:
                Note("loads the checkpoint");
                if (TryPause()) SceneObject.Find("Load checkpoint")!.Get<QuickLoadPingable>()!.QuickLoad();
                break;
            case 2:
                Note("restarts the level");
                if (TryPause() && SaveManager.CanRestart) SceneObject.Find("Restart")!.Get<SceneLoaderPingable>()!.LoadScene();
                break;
            case 3:
                Note("quits and continues");
                Application.Quit();
                game.StepFrames(1);
                StartAgain();
                break;
            default:
                Note("has a power failure and continues");
                StartAgain();
                break;
        }
    }

    /// <summary>Opens the pause menu. Returns false if this isn't possible now.</summary>
    private bool TryPause()
    {
        if (SceneManager.IsUnderWay || IngameUIManager.PauseMenu is not { } menu) return false;
        menu.ActivateMenu();
        game.StepFrames(2);
        return menu.IsActive;
    }

    /// <summary>Starts the game with what is on the disk.</summary>
    private void StartAgain()
    {
        GameLoop.Begin(game.Host);
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_CONTINUE");
        WholePlayTests.Arrive(game);
        Player = NewPlayer();
    }

    /// <summary>Thrown in the frame in which he is interrupted, to end whatever he is doing.</summary>
    private sealed class InterruptionException : Exception;
}
