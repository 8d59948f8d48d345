using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>How one comes into a room, is remembered there, and leaves it.</summary>
public static class Ways
{
    /// <summary>
    /// An entrance: the hero stands there when he comes in through it, and walks on to the next place by himself between black bars, while
    /// the room's name shows.
    /// </summary>
    /// <returns>What happens when he has arrived.</returns>
    public static Signal Entrance(this Scenery scenery, SceneEntryPoint entry, Vector3 at, Vector3 walksTo, bool showsName = true)
    {
        var start = Machine.Part<LevelStartRelay>(null, entry.ToString(), at);
        start.entryPoints = [entry];
        start.Object.Add<SetAsSelectionBase>();
        var way = walksTo - at;
        var warp = Machine.Part<PlayerWarpPingable>(start.Transform, $"{entry} place");
        warp.warpCamera = true;
        warp.Transform.LocalRotation = Quaternion.Euler(0f, MathF.Atan2(way.x, way.z) * 180f / MathF.PI, 0f);
        var begins = new Signal(start.onStart).Then(Order.To(warp));
        if (showsName) begins.Then(Order.To(Machine.Part<LevelNamePingable>(start.Transform, $"{entry} name")).After(Objectives.Curtain));
        if (way.Length < 0.5f) return begins;

        var bars = Machine.Part<BlackBarsPingable>(start.Transform, $"{entry} bars");
        var route = Route(start.Transform, entry.ToString(), way);
        begins.Then(Order.Switch(bars, true), Order.To(route));
        new Signal(route.onRefused).Then(Order.Switch(bars, false));
        return new Signal(route.onDestinationReached).Then(Order.Switch(bars, false));
    }

    /// <summary>Lets the hero walk to a place by himself, which is given as seen from the holder.</summary>
    internal static PlayerRoutePingable Route(Transform? holder, string name, Vector3 to)
    {
        var path = Machine.Part<AutoWalkPath>(holder, $"{name} path");
        var goal = new SceneObject("Goal").Transform;
        goal.SetParent(path.Transform, keepWorldPlacement: false);
        goal.LocalPosition = to;
        var route = Machine.Part<PlayerRoutePingable>(holder, $"{name} route");
        route.path = path;
        return route;
    }

    /// <summary>A line through the air or over water, point by point; each says how the line comes to it.</summary>
    internal static BezierLine Line(string name, params ReadOnlySpan<(Vector3 At, Vector3 Behind)> points)
    {
        var line = new SceneObject(name).Add<BezierLine>();
        for (var i = 0; i < points.Length; i++)
        {
            var point = new SceneObject($"{i}").Add<BezierPoint>();
            point.Transform.SetParent(line.Transform, keepWorldPlacement: false);
            (point.Transform.LocalPosition, point.LocalControlPoint1) = points[i];
        }

        line.Initialize();
        return line;
    }

    /// <summary>A way out: whoever walks into it is in the next room soon, by way of the map or straight through a door.</summary>
    public static Starter Exit(this Scenery scenery, string name, Vector3 low, Vector3 high, SceneEntryPoint to, bool map = true)
    {
        var zone = scenery.Area(name, low, high);
        if (map)
        {
            var change = Machine.Part<ChangeLevelPingable>(zone.Transform, name + " leads on");
            change.entryPoint = to;
            zone.Begins.Then(Order.To(change));
            return zone;
        }

        var door = Machine.Part<SceneLoaderPingable>(zone.Transform, name + " leads on");
        door.saveMode = SceneLoaderPingable.SaveMode.SaveAndWrite;
        door.fadeSettings = door.Object.FadesToBlack(1f);
        (door.sceneLoad.mode, door.sceneLoad.entryPoint) = (SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint, to);
        zone.Begins.Then(Order.To(door));
        return zone;
    }

    /// <summary>Whoever comes here is remembered here: the first time always, later only if the last time was a while ago.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="name">Its name.</param>
    /// <param name="at">Where he comes back.</param>
    /// <param name="size">How far it lies across the way, upwards and along it; nothing where only the room says when.</param>
    /// <param name="degrees">Where the way leads, and he looks.</param>
    /// <returns>Remembers him at once.</returns>
    public static Order Checkpoint(this Scenery scenery, string name, Vector3 at, Vector3 size, float degrees = 90f)
    {
        var point = Machine.Part<CheckPoint>(null, name, at);
        point.Object.Layer = GameLayers.PlayerCollidable;
        point.Transform.Rotation = Quaternion.Euler(0f, degrees, 0f);
        var zone = point.Object.Add<BoxCollider>();
        (zone.Center, zone.Size, zone.IsTrigger) = (new Vector3(0f, size.y * 0.5f, 0f), size, true);
        var saves = Order.Switch(point, true);
        if (size == default) return saves;

        // Whoever runs is at the next one before the game would save again by itself.
        var first = scenery.Area(name + " for the first time", at - size * 0.5f, at + size * 0.5f);
        first.Object.Transform.SetPlacement(at, point.Transform.Rotation);
        first.Begins.Then(saves, first.Rest);
        return saves;
    }

    /// <summary>A ring of crayon from which the hero jumps to others, and they back to it.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="name">Its name.</param>
    /// <param name="at">Its middle.</param>
    /// <param name="radius">How large it is.</param>
    /// <param name="opensWith">Only from this moment on one can jump here; from the beginning when left out.</param>
    /// <param name="drawn">Whether somebody has drawn it on the floor.</param>
    /// <param name="leads">Which way one runs to jump, for the arrow that is drawn there.</param>
    public static JumpPoint Ring(this Scenery scenery, string name, Vector3 at, float radius = 0.5f, Signal? opensWith = null,
        bool drawn = true, Vector3 leads = default)
    {
        var ring = Machine.Part<JumpPoint>(null, name, at);
        (ring.radius, ring.enabledByDefault) = (radius, opensWith is null);
        opensWith?.Then(Order.Follow(ring));
        if (drawn) scenery.CrayonRing(at, radius, leads);
        return ring;
    }

    /// <summary>Whoever runs out of one ring towards the other flies over, in both directions.</summary>
    /// <param name="ring">Here he runs.</param>
    /// <param name="other">There he lands.</param>
    /// <param name="height">How high he flies.</param>
    /// <param name="speed">How fast.</param>
    /// <param name="angle">How far apart the outermost ways are that still lead there.</param>
    /// <param name="back">The same for the way back, where that is another.</param>
    public static JumpPoint JumpsTo(this JumpPoint ring, JumpPoint other, float height = 1.6f, float speed = 5f, float angle = 100f,
        float? back = null)
    {
        ring.connections = [.. ring.connections, new JumpPointConnection
        {
            target = other.Transform, height = height, speed = speed, angle = angle
        }];
        other.connections = [.. other.connections, new JumpPointConnection
        {
            target = ring.Transform, height = height, speed = speed, angle = back ?? angle
        }];
        return ring;
    }
}
