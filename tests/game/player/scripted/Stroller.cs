/*
 * Builds the walkers and curved lines that the player tests share. A walker's speed comes from its
 * looping animation, which moves its own transform.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests.Player;

/// <summary>Creates characters that walk straight ahead by root motion.</summary>
internal static class Stroller
{
    public static NpcAnimationWalk Place(Level level, Vector3 position, float speed = 3f)
    {
        var controller = new AnimatorController("Stroller");
        // The clip lasts one second and travels speed units per loop, so speed is in units per
        // second.
        controller.Layer("Body").State("Walking", new AnimationClip("Walk", 1f, loops: true).Travel(Vector3.Forward * speed));
        var walker = level.Place<NpcAnimationWalk>("Stroller", position);
        walker.rootTransform = walker.Transform;
        walker.Object.Add<Animator>().Controller = controller;
        return walker;
    }

    public static BezierLine Line(params ReadOnlySpan<Vector3> places)
    {
        var line = new SceneObject("Line").Add<BezierLine>();
        for (var i = 0; i < places.Length; i++)
        {
            var point = new SceneObject($"Point {i}").Add<BezierPoint>();
            // Each point looks from its previous neighbour to its next; the clamped indices make
            // the end points use their only neighbour. The line thus needs two distinct places or
            // more.
            point.Transform.SetPlacement(places[i],
                Quaternion.LookRotation(places[Math.Min(i + 1, places.Length - 1)] - places[Math.Max(i - 1, 0)]));
            point.Transform.SetParent(line.Transform);
        }

        line.Initialize();
        line.Bake();
        return line;
    }
}
