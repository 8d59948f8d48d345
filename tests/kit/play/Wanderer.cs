using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Simulates a player with random input: runs around, dodges, attacks, uses objects, opens the inventory and pauses. The same seed produces
/// the same input.
/// </summary>
public sealed class Wanderer(Hands hands, int seed)
{
    private const double ShortPress = 0.06;
    private const float GoalRadius = 0.25f, EnemyRange = 7f;

    private readonly Random random = new(seed);
    private readonly Dictionary<DeviceControl, double> pressed = [];
    private readonly Queue<string> inputs = new();
    private List<Vector3> path = [];
    private Vector3 direction;
    private double now, nextGoal, nextPress;

    /// <summary>The latest inputs, for error messages.</summary>
    public IEnumerable<string> Inputs => inputs;

    /// <summary>Chooses the input of the next frame, which has the given duration in seconds.</summary>
    public void Advance(double frame)
    {
        now += frame;
        foreach (var (button, until) in pressed)
        {
            if (now < until) continue;
            hands.Button(button, isDown: false);
            pressed.Remove(button);
        }

        if (!PlayerManager.PlayerExists || SceneManager.IsUnderWay) PressOn();
        else if (TimeManager.IsPaused) Resume();
        else if (PlayerManager.IsInventoryOpen) SearchBag();
        else if (!PlayerManager.CanWalk) PressOn();
        else if (FindEnemy() is { } enemy) Fight(enemy);
        else Roam();
    }

    /// <summary>Releases all buttons and moves the stick.</summary>
    public void LetGo(Vector3 way = default)
    {
        hands.Steer(direction = way);
        foreach (var button in pressed.Keys) hands.Button(button, isDown: false);
        pressed.Clear();
    }

    private Vector3 Anywhere() => Quaternion.Euler(0f, random.Next(360), 0f) * Vector3.Forward;

    private void Press(DeviceControl button, double seconds = ShortPress)
    {
        if (!pressed.TryAdd(button, now + seconds)) return;
        hands.Button(button, isDown: true);
        inputs.Enqueue($"{now:0.00} s: {button} for {seconds} s at {PlayerManager.Position}, stick {direction.x:0.00} {direction.z:0.00}");
        if (inputs.Count > 20) inputs.Dequeue();
    }

    /// <summary>Whether the next press is due. If so, schedules the one after it for a random time in the given range of seconds.</summary>
    private bool IsDue(double earliest, double latest)
    {
        if (now < nextPress) return false;
        nextPress = now + earliest + (latest - earliest) * random.NextDouble();
        return true;
    }

    /// <summary>Sometimes presses the use button, because maps and texts wait for it.</summary>
    private void PressOn()
    {
        if (IsDue(0.5, 2.5)) Press(DeviceControl.Action1);
    }

    private void Resume()
    {
        hands.Steer(default);
        if (IsDue(0.3, 1.0)) Press(DeviceControl.Start);
    }

    private void SearchBag()
    {
        if (!IsDue(0.1, 0.6)) return;
        hands.Steer(random.Next(3) switch { 0 => Vector3.Left, 1 => Vector3.Right, _ => default });
        if (random.Next(3) == 0) Press(random.Next(2) == 0 ? DeviceControl.Action1 : DeviceControl.Action4);
    }

    private static Vector3? FindEnemy()
    {
        var (nearest, distance) = ((Vector3?)null, EnemyRange);
        foreach (var combatant in CombatManager.Instance?.Combatants ?? [])
        {
            if (combatant is not Component enemy || !enemy.Exists()) continue;
            var position = enemy.Transform.Position;
            if (Vector3.Distance(position, PlayerManager.Position) < distance)
                (nearest, distance) = (position, Vector3.Distance(position, PlayerManager.Position));
        }

        return nearest;
    }

    private void Fight(Vector3 enemy)
    {
        if (IsDue(0.2, 0.7))
        {
            var action = random.Next(5);
            direction = action < 2 ? Anywhere() : (enemy - PlayerManager.Position).x0z().Normalized;
            if (action < 2) Press(DeviceControl.Action2);
            else if (action > 2) Press(DeviceControl.Action3);
        }

        hands.Steer(direction);
    }

    private void Roam()
    {
        if (now >= nextGoal) ChooseGoal();
        while (path.Count > 0 && VectorUtility.DistanceXZ(path[0], PlayerManager.Position) < GoalRadius) path.RemoveAt(0);
        // A random press may also have moved the stick in another direction. Shortly before the next press, the hero is steered back to his
        // path.
        if (path.Count > 0 && now >= nextPress - 0.25) direction = (path[0] - PlayerManager.Position).x0z().Normalized;
        if (IsDue(0.4, 1.6)) TryAnything();
        hands.Steer(direction);
    }

    /// <summary>Chooses a random goal with a path to it. Sometimes the hero runs straight towards the goal.</summary>
    private void ChooseGoal()
    {
        nextGoal = now + 3.0 + 5.0 * random.NextDouble();
        path = [];
        for (var attempts = 0; attempts < 6 && path.Count == 0; attempts++)
        {
            var place = PlayerManager.Position + Anywhere() * (2f + 12f * random.NextSingle());
            if (!Navigation.FindNearest(place, 3f, out var ground)) continue;
            path = random.Next(5) == 0 ? [ground.Position] : Scout.Find(PlayerManager.Position, ground.Position);
        }
    }

    private void TryAnything()
    {
        switch (random.Next(40))
        {
            case < 16:
                if (random.Next(2) == 0) direction = Quaternion.Euler(0f, random.Next(-70, 70), 0f) * direction;
                Press(DeviceControl.Action2);
                break;
            case < 23:
                Press(DeviceControl.Action3, random.Next(5) == 0 ? 2.0 : ShortPress);
                break;
            case < 32 when PlayerManager.Interact?.NearestInteractable is not null:
                if (random.Next(2) == 0) direction = Anywhere();
                Press(DeviceControl.Action1, random.Next(3) == 0 ? 3.0 : ShortPress);
                break;
            case 32 or 33:
                Press(DeviceControl.Action4);
                break;
            case 34:
                Press(DeviceControl.Start);
                break;
        }
    }
}
