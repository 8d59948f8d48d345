/*
 * Builds the track layout and the wind-up man for WindUpManTests, with places given as x and z on
 * flat ground. The constructor lays the tables first, then the lines and switches, and puts the
 * man on the line behind the first table. Track adds each path to Tracks, so the order of the
 * calls decides the indices and identifiers that tests and snapshots rely on. DistanceFromTracks
 * reads the current positions and thus follows the tables as they turn.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests.Player;

/// <summary>
/// Two turn tables with a line between them that forks and joins again, and behind each table a fork into two dead ends:
/// <code>
///  |  |          ____
///   \/          /    \
///   (A)--------+------+--(B)
///                        /\
///                       |  |
/// </code>
/// </summary>
internal sealed class Yard
{
    private const float TableRadius = 1f;
    /// <summary>
    /// A table's path ends 1 unit from its centre and the next track begins at 1.1, so a table can
    /// turn without sharing a point with its neighbours.
    /// </summary>
    private const float Gap = 0.1f;

    private readonly Level level = new();

    public Yard()
    {
        // The tables come first and take the tracks 0 and 1, which gives the line laid next index
        // 2, as the tests expect. Tracks and level are ready by now, because initialisers run
        // before the constructor's body.
        Tables = [Table(0f), Table(20f)];
        var hub = TableRadius + Gap;
        Track((hub, 0f), (5f, 0f));
        Switches =
        [
            Switch(Track((5f, 0f), (8f, 4f), (14f, 4f), (17f, 0f)), Track((5f, 0f), (17f, 0f))),
            Switch(Track((0f, 6f), (-4f, 10f), (-4f, 14f)), Track((0f, 6f), (4f, 10f), (4f, 14f))),
            Switch(Track((20f, -6f), (16f, -10f), (16f, -14f)), Track((20f, -6f), (24f, -10f), (24f, -14f))),
        ];
        Track((17f, 0f), (20f - hub, 0f));
        Track((0f, hub), (0f, 6f));
        Track((20f, -hub), (20f, -6f));

        Walker = level.Place<TrainManMovement>("Wind-up man", new Vector3(2f, 0f, 0f));
        Walker.controlledTransform = level.AddTo<ControlledTransform>(Walker);
        // Turns him towards positive x, so that moving forward leads to the first switch and on to
        // the second table.
        Walker.Object.Transform.Rotation = Quaternion.Euler(0f, 90f, 0f);
        (Walker.movementSpeed, Walker.movementSpeedAcceleration) = (3f, 6f);
        var mind = level.AddTo<TrainManStateController>(Walker);
        mind.state = TrainManState.Idle;
        mind.controlledAnimator = Animated(Walker, new AnimatorController("Wind-up man")
            .Float("LocomotionState").Float("MovementSpeedFactor").Integer("MoveDirection").Trigger("Carry").Trigger("Drop")
            .Bool("PoweredOn"));
    }

    public TrainManMovement Walker { get; }
    public Vector3 Place => Walker.Object.Transform.Position;
    /// <summary>
    /// Compares with the centre of the table, which stays in place while the table turns.
    /// </summary>
    public bool IsOnTable => Tables.Any(table => Vector3.Distance(Place, table.stopPoint.Position) < TableRadius);
    public List<TrainTrackPath> Tracks { get; } = [];
    public SplitterTrackPingable[] Switches { get; }
    public TurnTableTrack[] Tables { get; }

    /// <summary>
    /// Returns the wind-up man's distance from the nearest track. Straight connections between nearby track ends count as tracks.
    /// </summary>
    public float DistanceFromTracks()
    {
        var at = Place;
        var least = float.MaxValue;
        foreach (var track in Tracks)
            for (var i = 1; i < track.Count; i++) Consider(track[i - 1].Position, track[i].Position);
        // The ends of a table's path move with the table, so they are read anew on each call.
        var ends = Tracks.SelectMany(static track => (Vector3[])[track.StartPosition!.Value, track.EndPosition!.Value]).ToList();
        foreach (var from in ends)
            foreach (var to in ends)
                if (Vector3.Distance(from, to) < 2f * TableRadius) Consider(from, to);
        return least;

        void Consider(Vector3 from, Vector3 to)
        {
            Vector2 a = new(from.x, from.z), b = new(to.x, to.z), point = new(at.x, at.z);
            // An end is also paired with itself, which gives a segment without length; the plain
            // distance to the point is used then.
            least = MathF.Min(least, a == b ? Vector2.Distance(a, point) : VectorUtility.DistancePointToLineSegment(point, a, b));
        }
    }

    private TurnTableTrack Table(float x)
    {
        var wheel = level.Place<StepRotatorActivatable>("Table", new Vector3(x, 0f, 0f));
        wheel.speed = 90f;
        // The steps lie at 0, 90, 180 and 270 degrees, so each stop lines the path up with the x
        // or the z axis.
        wheel.steps = [.. Enumerable.Range(0, 4).Select(static quarter => new Step { angle = quarter * 90f })];
        var table = level.AddTo<TurnTableTrack>(wheel);
        table.stepRotator = wheel;
        table.path = Track((x - TableRadius, 0f), (x, 0f), (x + TableRadius, 0f));
        // As children of the wheel, the points turn with it, and the table's path points to other
        // tracks after a quarter turn.
        foreach (var point in table.path.controlPoints) point.SetParent(wheel.Transform);
        table.stopPoint = table.path[1];
        table.controlledAnimator = Animated(table, new AnimatorController("Table").Float("Clamp"));
        return table;
    }

    /// <summary>
    /// The first path is the left one and the second the right one, so the order of the arguments
    /// decides where a direction leads.
    /// </summary>
    private SplitterTrackPingable Switch(TrainTrackPath left, TrainTrackPath right)
    {
        var fork = level.Place<SplitterTrackPingable>("Switch");
        (fork.leftPath, fork.rightPath) = (left, right);
        fork.controlledAnimator = Animated(fork, new AnimatorController("Switch").Integer("DirectionState"));
        return fork;
    }

    private TrainTrackPath Track(params (float X, float Z)[] places)
    {
        var track = new SceneObject("Track").Add<TrainTrackPath>();
        // Set before the track is added, so the first gets 1000 and the next 1001. A rebuilt yard
        // lays its tracks in the same order and gets the same numbers.
        track.Identifier = (short)(1000 + Tracks.Count);
        track.controlPoints =
            [.. places.Select(place =>
                new SceneObject("Point") { Transform = { Position = new Vector3(place.X, 0f, place.Z) } }.Transform)];
        // The end points of a track face outwards.
        track[0].Rotation = Quaternion.LookRotation(track[0].Position - track[1].Position);
        // The direction is taken from the neighbouring point, so a track needs at least two points
        // in different places.
        track[track.Count - 1].Rotation = Quaternion.LookRotation(track[track.Count - 1].Position - track[track.Count - 2].Position);
        Tracks.Add(track);
        return track;
    }

    private ControlledAnimator Animated(StateBehaviour part, AnimatorController controller)
    {
        // Callers only declare parameters; the single state added here has no motion, so animation
        // doesn't move the part.
        controller.Layer("Body").State("Idle");
        var animator = part.Object.Add<Animator>();
        animator.Controller = controller;
        var controlled = level.AddTo<ControlledAnimator>(part);
        controlled.animator = animator;
        return controlled;
    }
}
