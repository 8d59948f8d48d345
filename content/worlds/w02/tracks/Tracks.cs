using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>Builds the rails on which the wind-up man walks, and the switches and turntables that change his direction.</summary>
public static class Tracks
{
    private const float Gauge = 1f;

    /// <summary>
    /// Adds rails through the given positions. The wind-up man always walks to the end of a track, so a track ends where he has to stop or
    /// where it forks.
    /// </summary>
    public static TrainTrackPath Track(this Scenery scenery, string name, params ReadOnlySpan<Vector3> places)
    {
        var card = new Card { Fineness = 0.8f };
        var near = Aside(places, 0);
        for (var i = 1; i < places.Length; i++)
        {
            Vector3 from = places[i - 1] - places[0], to = places[i] - places[0], far = Aside(places, i);
            var sleepers = Math.Max(1, (int)((to - from).Length / 0.55f));
            card.Paint(Color.Lerp(scenery.Palette.Wood, scenery.Palette.Path, 0.2f));
            for (var k = 0; k < sleepers; k++)
            {
                var share = (k + 0.5f) / sleepers;
                Vector3 at = Vector3.Lerp(from, to, share), aside = Vector3.Lerp(near, far, share);
                card.Beam(at - aside * 1.6f, at + aside * 1.6f, 0.12f);
            }

            var up = Vector3.Up * 0.09f;
            card.Paint(scenery.Palette.Gold).Beam(from + near + up, to + far + up, 0.09f).Beam(from - near + up, to - far + up, 0.09f);
            near = far;
        }

        return Lay(scenery.Place(name, card, places[0]), places);
    }

    /// <summary>Adds a railway switch at a fork. Lights between the rails show the track to which it leads.</summary>
    public static SplitterTrackPingable Fork(this Scenery scenery, string name, TrainTrackPath left, TrainTrackPath right)
    {
        var at = left[0].Position;
        var tongue = new Card { Fineness = 0.5f }.Paint(scenery.Palette.Cloth)
            .Box(new Vector3(-0.06f, 0.05f, 0f), new Vector3(0.06f, 0.16f, 1.4f));
        var foot = scenery.Place(name, new Card { Fineness = 0.5f }.Paint(scenery.Palette.Gold).Cone(10, 0.2f, 0.18f, 0f, 0.14f), at);
        scenery.Place("Tongue", tongue, default, 0f, foot.Transform);
        foreach (var path in (TrainTrackPath[])[left, right])
            scenery.Place($"Lights to {path.Name}", Lights(path), default, 0f, foot.Transform);

        // The movable rail of the switch points along the selected track. The lights of the other track are below the ground.
        var controller = new AnimatorController("Points").Integer("DirectionState", (int)SplitterTrackPingable.SplitTrackDirection.Right);
        var body = controller.Layer("Body");
        var lies = Array.ConvertAll([(left, right), (right, left)], tracks =>
        {
            var (path, other) = tracks;
            return body.State(path.Name, new AnimationClip(path.Name, 0.2f)
                .Turn("Tongue", (0f, Quaternion.LookRotation(path[1].Position - at)))
                .Move($"Lights to {path.Name}", (0f, default)).Move($"Lights to {other.Name}", (0f, Vector3.Down * 0.4f)));
        });
        lies[0].To(lies[1]).WhenEqual("DirectionState", (int)SplitterTrackPingable.SplitTrackDirection.Right).Over(1f);
        lies[1].To(lies[0]).WhenEqual("DirectionState", (int)SplitterTrackPingable.SplitTrackDirection.Left).Over(1f);

        var fork = foot.Add<SplitterTrackPingable>();
        fork.controlledAnimator = Animate(foot, controller);
        fork.leftPath = left;
        fork.rightPath = right;
        // Tool for developers that recalculates the points of both tracks after the railway switch has been moved.
        var measures = foot.Add<ScaleBridgeControlPointTool>();
        measures.animator = fork.controlledAnimator;
        measures.controlPointsUp = left.Transform;
        measures.controlPointsDown = right.Transform;
        (measures.trackStart, measures.trackEnd) = (left[0], left[left.Count - 1]);
        return fork;
    }

    /// <summary>Returns glowing arrows between the rails of a track, relative to its start.</summary>
    private static Card Lights(TrainTrackPath path)
    {
        const float first = 1.7f, apart = 1.15f;
        var card = new Card { Fineness = 0.6f }.Shine(TownPaint.Signal);
        var next = first;
        for (var i = 1; i < path.Count; i++)
        {
            Vector3 from = path[i - 1].Position - path[0].Position, way = path[i].Position - path[i - 1].Position;
            for (; next < way.Length; next += apart)
                card.At(from + way.Normalized * next + Vector3.Up * 0.12f, Quaternion.LookRotation(way))
                    .Side(new(0f, 0f, 0.3f), new(0.26f, 0f, -0.06f), new(0.26f, 0f, -0.26f), new(0f, 0f, 0.1f))
                    .Side(new(0f, 0f, 0.3f), new(0f, 0f, 0.1f), new(-0.26f, 0f, -0.26f), new(-0.26f, 0f, -0.06f));
            next -= way.Length;
        }

        return card.At(0f, 0f, 0f);
    }

    public static TurnTable TurnTable(this Scenery scenery, string name, Vector3 at, float radius, params ReadOnlySpan<float> notches) =>
        new(scenery, name, at, radius, notches);

    public static WindUpMan WindUpMan(this Scenery scenery, Vector3 at, float degrees) => new(at, degrees);

    internal static ControlledAnimator Animate(SceneObject thing, AnimatorController controller)
    {
        var animator = thing.Add<Animator>();
        animator.Controller = controller;
        var controlled = thing.Add<ControlledAnimator>();
        controlled.animator = animator;
        return controlled;
    }

    /// <summary>
    /// Returns the offset from the middle of a track to its right rail. It is longer at bends, so that the distance between the rails stays
    /// the same.
    /// </summary>
    private static Vector3 Aside(ReadOnlySpan<Vector3> places, int index)
    {
        Vector3 comes = Way(places, Math.Max(index, 1)), goes = Way(places, Math.Min(index + 1, places.Length - 1)),
            middle = (comes + goes).Normalized;
        return new Vector3(middle.z, 0f, -middle.x) * (Gauge / 2f / Vector3.Dot(middle, comes));

        static Vector3 Way(ReadOnlySpan<Vector3> places, int index) =>
            ((places[index] - places[index - 1]) with { y = 0f }).Normalized;
    }

    /// <summary>
    /// Adds the control points of a track as children of the given object, so that they move with it. The points at both ends face
    /// outwards.
    /// </summary>
    internal static TrainTrackPath Lay(SceneObject thing, ReadOnlySpan<Vector3> places)
    {
        thing.Add<TrainTrack>();
        var path = thing.Add<TrainTrackPath>();
        thing.Add<ShowChildrenGizmo>();
        path.controlPoints = new Transform[places.Length];
        for (var i = 0; i < places.Length; i++)
        {
            var point = new SceneObject($"Point {i}").Transform;
            var out_ = i == 0 ? places[0] - places[1] : places[i] - places[i - 1];
            point.SetPlacement(places[i], Quaternion.LookRotation(out_));
            point.SetParent(thing.Transform);
            path.controlPoints[i] = point;
        }

        return path;
    }
}
