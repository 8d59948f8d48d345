using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds entrances, exits, checkpoints and jump points.</summary>
public static class Ways
{
    /// <summary>
    /// Adds an entrance. The hero appears at the first position and walks automatically to the second, between black bars, while the room's
    /// name is shown.
    /// </summary>
    /// <returns>Raised when the hero has arrived.</returns>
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

    /// <summary>Creates a component that makes the hero walk automatically to a position relative to the given parent object.</summary>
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

    /// <summary>
    /// Creates a Bézier curve through the given points. <c>Behind</c> is the control point in front of each point on the curve, relative to
    /// the point.
    /// </summary>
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

    /// <summary>Adds an exit to the next room, either with the map on the load screen or directly, as through a door.</summary>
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

    /// <summary>
    /// Adds a checkpoint. The game is saved at the hero's first visit, and later only if the last save was some time ago.
    /// </summary>
    /// <param name="at">Position at which the hero appears after the save has been loaded.</param>
    /// <param name="size">Size of the trigger: across the path, height, and along the path. Zero if only the returned order saves the
    /// game.</param>
    /// <param name="degrees">Direction of the path in degrees, in which the hero looks after the save has been loaded.</param>
    /// <returns>The order that saves the game immediately.</returns>
    public static Order Checkpoint(this Scenery scenery, string name, Vector3 at, Vector3 size, float degrees = 90f)
    {
        var point = Machine.Part<CheckPoint>(null, name, at);
        point.Object.Layer = GameLayers.PlayerCollidable;
        point.Transform.Rotation = Quaternion.Euler(0f, degrees, 0f);
        var zone = point.Object.Add<BoxCollider>();
        zone.Center = new Vector3(0f, size.y * 0.5f, 0f);
        zone.Size = size;
        zone.IsTrigger = true;
        var saves = Order.Switch(point, true);
        if (size == default) return saves;

        // The first visit always saves, because a running hero can reach the next checkpoint before the minimum time between saves has
        // passed.
        var first = scenery.Area(name + " for the first time", at - size * 0.5f, at + size * 0.5f);
        first.Object.Transform.SetPlacement(at, point.Transform.Rotation);
        first.Begins.Then(saves, first.Rest);
        return saves;
    }

    /// <summary>Adds a jump point, usually marked with a crayon ring. <see cref="JumpsTo"/> connects it with others.</summary>
    /// <param name="opensWith">The signal that enables the jump point; null enables it from the beginning.</param>
    /// <param name="drawn">Whether a crayon ring is drawn on the floor.</param>
    /// <param name="leads">Direction of the jump, for an arrow on the floor; zero for none.</param>
    public static JumpPoint Ring(this Scenery scenery, string name, Vector3 at, float radius = 0.5f, Signal? opensWith = null,
        bool drawn = true, Vector3 leads = default)
    {
        var ring = Machine.Part<JumpPoint>(null, name, at);
        (ring.radius, ring.enabledByDefault) = (radius, opensWith is null);
        opensWith?.Then(Order.Follow(ring));
        if (drawn) scenery.CrayonRing(at, radius, leads);
        return ring;
    }

    /// <summary>
    /// Connects two jump points in both directions. The hero jumps when he leaves the ring around one point in the direction of the other
    /// point.
    /// </summary>
    /// <param name="ring">The first jump point.</param>
    /// <param name="other">The second jump point.</param>
    /// <param name="height">In metres.</param>
    /// <param name="speed">In metres per second.</param>
    /// <param name="angle">Total angle in degrees of the directions in which the hero can leave the first ring to jump to the second
    /// one.</param>
    /// <param name="back">Size in degrees of the sector through which the hero can leave the second ring to jump back to the first one;
    /// null uses the value of <paramref name="angle"/>.</param>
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
