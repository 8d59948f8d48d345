using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>Fights spiders with a gamepad, as somebody would who keeps time, who doesn't, or who runs.</summary>
internal sealed class Duelist(Arena arena, Duelist.Style style)
{
    /// <summary>He darts so long before the bite.</summary>
    private const float Ahead = 0.2f;

    private const float Reach = 1.9f;

    /// <summary>From what flies so close by he darts, too.</summary>
    private const float Near = 1.3f;

    private readonly List<GenericProjectile> shots = [];
    private readonly Dictionary<GenericProjectile, Vector3> places = [];
    private readonly Dictionary<Spider, float> bites = [];
    private float nextPress;
    private DeviceControl? held;

    public enum Style
    {
        /// <summary>Darts aside on the beat, and strikes beside the fallen.</summary>
        Dancer,

        /// <summary>Stands there.</summary>
        Dreamer,

        /// <summary>Runs along the fence, all the time.</summary>
        Runner,

        /// <summary>Runs into a corner and stays there.</summary>
        Corner,
    }

    /// <summary>Called before each frame.</summary>
    public void Play(IEnumerable<Spider> spiders)
    {
        if (held is { } pressed) arena.Game.Host.FakeInput.Release(arena.Pad, pressed);
        held = null;
        if (PlayerManager.Health is not { Health: > 0 }) return;
        if (style == Style.Dreamer)
        {
            Steer(default);
            return;
        }

        if (style == Style.Corner)
        {
            Steer(new Vector3(0.7f, 0f, 0.7f));
            return;
        }

        if (style == Style.Runner)
        {
            Steer(RunAlong(PlayerManager.Position with { y = 0f }));
            return;
        }

        if (SeesShot(out var way, out var isClose))
        {
            Steer(SideOf(way));
            if (isClose && Time.Now > nextPress) Press(DeviceControl.Action2, 0.5f);
            return;
        }

        Spider? nearest = null;
        foreach (var spider in spiders)
        {
            if (!spider.Object.ActiveInHierarchy || spider.State is SpiderState.Orb or SpiderState.Escaping or SpiderState.FlyingToDeath
                or SpiderState.PreSpawning)
            {
                bites.Remove(spider);
                continue;
            }

            // It bites when its leap ends, wherever it has touched him.
            if (spider.State == SpiderState.AttackJumping) bites[spider] = Time.Now + spider.spiderJump.TimeLeft;
            if (bites.TryGetValue(spider, out var bite) && bite - Time.Now < Ahead && bites.Remove(spider))
            {
                Steer(SideOf(spider.Transform.Forward));
                Press(DeviceControl.Action2, 0.5f);
                return;
            }

            if (nearest is null || Distance(spider) < Distance(nearest)) nearest = spider;
        }

        if (nearest is null)
        {
            Steer(default);
            return;
        }

        way = (nearest.Position - PlayerManager.Position) with { y = 0f };
        if (nearest.State is SpiderState.PostSpit || (nearest.State is SpiderState.Spitting && way.Length > Reach))
        {
            // Round whoever spits, until it is done.
            Steer((SideOf(way.Normalized) + way.Normalized * 0.25f).Normalized);
            return;
        }

        var isBusy = nearest.State is SpiderState.AttackJumping or SpiderState.Spawning;
        Steer(way.Length > Reach * 0.6f && !isBusy ? way.Normalized : way.Normalized * 0.01f);
        if (way.Length < Reach && Time.Now > nextPress) Press(DeviceControl.Action3, 0.25f);
    }

    /// <summary>Whether something flies his way, and in which direction.</summary>
    private bool SeesShot(out Vector3 direction, out bool isClose)
    {
        shots.Clear();
        SceneObject.FindAll(shots);
        direction = default;
        isClose = false;
        foreach (var shot in shots)
        {
            var seen = shot.Position with { y = 0f };
            var was = places.GetValueOrDefault(shot, seen);
            places[shot] = seen;
            var away = (PlayerManager.Position with { y = 0f }) - seen;
            if (away.Length > 2.6f || Vector3.Dot(away, seen - was) <= 0f) continue;
            direction = (seen - was).Normalized;
            isClose |= away.Length < Near;
        }

        return direction != default(Vector3);
    }

    /// <summary>Out of a line, towards the middle of the lawn.</summary>
    private static Vector3 SideOf(Vector3 line)
    {
        var side = new Vector3(line.z, 0f, -line.x);
        return Vector3.Dot(side, PlayerManager.Position) <= 0f ? side : -side;
    }

    private static float Distance(Spider spider) => Vector3.Distance(spider.Position, PlayerManager.Position);

    private static Vector3 RunAlong(Vector3 at)
    {
        var way = Vector3.Cross(Vector3.Up, at).Normalized;
        return (at.Length > 5f ? way - at.Normalized * 0.4f : way + at.Normalized * 0.3f + Vector3.Forward * 0.01f).Normalized;
    }

    private void Press(DeviceControl button, float pause)
    {
        arena.Game.Host.FakeInput.Press(arena.Pad, button);
        (held, nextPress) = (button, Time.Now + pause);
    }

    private void Steer(Vector3 way)
    {
        arena.Game.Host.FakeInput.Set(arena.Pad, DeviceControl.LeftStickX, way.x);
        arena.Game.Host.FakeInput.Set(arena.Pad, DeviceControl.LeftStickY, way.z);
    }
}
