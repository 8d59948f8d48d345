using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>Fights the toad on the last stage with a gamepad, as somebody would who has listened.</summary>
internal sealed class StageHero(Rehearsal player)
{
    /// <summary>So long after a shadow has appeared he sees it.</summary>
    private const float Reaction = 0.25f;

    private const float Frame = 1f / 60f;

    private readonly Dictionary<object, float> seen = [];
    private readonly List<FallingTooth> teeth = [];
    private Creep toad = null!;
    private HealthbarPingable bar = null!;
    private Transform tambourine = null!;
    private float pressed;

    public Rehearsal Player => player;

    /// <summary>Only runs from shadows, so that the toad lands on his feet.</summary>
    public bool IsIdle { get; set; }

    /// <summary>Lets him get up again.</summary>
    public bool IsKind { get; set; }

    /// <summary>How often he has been driven off his back.</summary>
    public int Falls => bar.maxHealth - bar.Health;

    public Creep Toad => toad;

    public StageHero Look()
    {
        toad = SceneObject.Find("Toad")!.Get<Creep>()!;
        bar = SceneObject.Find("What he can bear")!.Get<HealthbarPingable>()!;
        tambourine = SceneObject.Find("Tambourine")!.Transform;
        seen.Clear();
        return this;
    }

    /// <summary>Plays until something is true; answers whether it came to that before he fell or the time was over.</summary>
    public bool Play(Func<bool> until, double atMost, Action? afterFrame = null)
    {
        for (var passed = 0.0; passed < atMost; passed += Frame)
        {
            if (until()) return true;
            if (PlayerManager.Health is not { Health: > 0 }) break;
            player.Steer(Decide());
            if (pressed > 0f && (pressed -= Frame) <= 0f) player.Button(DeviceControl.Action3, false);
            player.Wait(Frame);
            afterFrame?.Invoke();
        }

        player.Steer(default);
        player.Button(DeviceControl.Action3, false);
        pressed = 0f;
        return until();
    }

    /// <summary>Does nothing for a while, or until he falls.</summary>
    public void Stand(double seconds)
    {
        for (var passed = 0.0; passed < seconds && PlayerManager.Health is { Health: > 0 }; passed += Frame) player.Wait(Frame);
    }

    private Vector3 Decide()
    {
        var here = PlayerManager.Position with { y = 0f };
        if (Flee(here) is { } away) return away;
        var target = toad.Position with { y = 0f };
        if (IsIdle) return default;
        if (toad.State is CreepState.Vulnerable or CreepState.VulnerableEnd) return IsKind ? default : Strike(here, target, 1.9f);
        switch (Falls)
        {
            // He looks for the knight: let that be where he slips.
            case 1 or 2 when toad.State is CreepState.Hidden or CreepState.Hiding:
                return Walk(here, tambourine.Position, 0.3f);
            case 3 or 4 when toad.State is CreepState.Hidden or CreepState.Hiding && tambourine.Position.x < 2f:
                return Strike(here, tambourine.Position with { y = 0f }, 1.2f);
            case >= 5:
                return Strike(here, new Vector3(0f, 0f, 0f), 1.5f);
            default:
                return Walk(here, target + new Vector3(target.x > 0f ? -2.7f : 2.7f, 0f, -2.2f), 0.4f);
        }
    }

    /// <summary>Out of the toad's shadow, and of the teeth's.</summary>
    private Vector3? Flee(Vector3 here)
    {
        if (toad.State is CreepState.LoomingCrush or CreepState.LoomingCrushVulnerable or CreepState.LoomingEnd or CreepState.CrushStart
            or CreepState.CrushVulnerableStart)
        {
            var way = here - toad.Position with { y = 0f };
            if (Sees(toad) && way.Length < 3.1f) return Inside(here, way.Length < 0.1f ? new Vector3(0.7f, 0f, -0.7f) : way.Normalized);
        }
        else
        {
            seen.Remove(toad);
        }

        teeth.Clear();
        SceneObject.FindAll(teeth);
        foreach (var tooth in teeth)
        {
            if (!tooth.Object.ActiveInHierarchy)
            {
                seen.Remove(tooth);
                continue;
            }

            var way = here - tooth.FallingDestination with { y = 0f };
            if (way.Length < 1.3f && Sees(tooth)) return Inside(here, way.Length < 0.1f ? Vector3.Back : way.Normalized);
        }

        return null;
    }

    private bool Sees(object danger)
    {
        if (!seen.TryGetValue(danger, out var since))
            seen[danger] = since = Time.Now;
        return Time.Now - since >= Reaction;
    }

    /// <summary>Along the edge where there is one.</summary>
    private static Vector3 Inside(Vector3 here, Vector3 way)
    {
        if (MathF.Abs(here.x + way.x) > 9.6f) way = new Vector3(0f, 0f, here.z > 0.5f ? -1f : 1f);
        if (here.z + way.z * 0.5f is < -3.2f or > 5f) way = new Vector3(here.x > 0f ? -1f : 1f, 0f, 0f);
        return way;
    }

    private static Vector3 Walk(Vector3 here, Vector3 goal, float near)
    {
        var way = (goal - here) with { y = 0f };
        return way.Length < near ? default : way.Normalized * Math.Clamp(way.Length, 0.45f, 1f);
    }

    private Vector3 Strike(Vector3 here, Vector3 target, float reach)
    {
        var way = target - here;
        if (way.Length > reach) return way.Normalized;
        if (pressed <= 0f && PlayerManager.IsIdle)
        {
            player.Button(DeviceControl.Action3, true);
            pressed = 0.05f;
        }

        return way.Normalized * 0.2f;
    }
}
