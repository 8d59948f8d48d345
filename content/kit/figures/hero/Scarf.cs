using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Simulates the loose ends of the hero's scarf, which trail behind him. They are updated in each physics step, like the hero himself.
/// </summary>
public sealed class Scarf : Component
{
    private const int StepsPerStep = 3;

    /// <summary>The first bone of each loose end.</summary>
    public Transform[] ends = [];

    public Transform? hips, chest, head;

    private Streamer[] chains = [];
    private Vector3[] lastEnds = [];
    private Quaternion lastTurn;
    private float wind;

    protected override void OnPhysicsStep()
    {
        if (chest is null || hips is null || head is null) return;
        var (place, turn) = (chest.Position, chest.Rotation);
        // The simulation restarts if the scarf has moved by more than one unit in a physics step. The hero can't run so fast, so he was
        // teleported.
        if (chains.Length != ends.Length || (ends.Length > 0 && (ends[0].Position - lastEnds[0]).SqrLength > 1f)) Begin(turn);

        // Spheres that the ends don't enter: hips, chest, head with the hat, the space in front of the chest, and the ground.
        ReadOnlySpan<(Vector3, float)> body =
        [
            (hips.Position, 0.22f), (chest.TransformPoint(new Vector3(0f, 0.06f, 0f)), 0.21f),
            (head.TransformPoint(new Vector3(0f, 0.22f, 0f)), 0.31f),
            (chest.TransformPoint(new Vector3(0f, 0f, 4f)), 4.10f), (new Vector3(place.x, Transform.Position.y - 50f, place.z), 50.03f),
        ];
        var seconds = Time.PhysicsStep / StepsPerStep;
        for (var i = 0; i < ends.Length; i++)
        {
            var at = ends[i].Position;
            // The fixed end of the scarf is moved in small steps, because a jerk in each physics step would make the scarf flap.
            for (var step = 1; step <= StepsPerStep; step++)
            {
                var share = (float)step / StepsPerStep;
                chains[i].Step(Vector3.Lerp(lastEnds[i], at, share), Quaternion.Slerp(lastTurn, turn, share), seconds, wind + i * 0.3f,
                    body);
            }

            Show(chains[i], ends[i], turn);
            lastEnds[i] = at;
        }

        lastTurn = turn;
        wind += Time.PhysicsStep * 1.1f;
    }

    private void Begin(Quaternion turn)
    {
        if (chains.Length != ends.Length)
            chains = Array.ConvertAll(ends, static end => new Streamer(Ways(end))
            {
                Stiffness = 26f, Straightness = 80f, Weight = 9f, Air = 0.012f, Flutter = 1.8f
            });
        if (lastEnds.Length != ends.Length) lastEnds = new Vector3[ends.Length];
        for (var i = 0; i < ends.Length; i++) chains[i].Begin(lastEnds[i] = ends[i].Position, turn);
        lastTurn = turn;
    }

    private static void Show(Streamer chain, Transform end, Quaternion turn)
    {
        var bone = end;
        for (var i = 0; i < chain.Pieces; i++)
        {
            var next = Quaternion.FromTo(turn * chain.Rest(i), chain.Way(i)) * turn;
            bone.LocalRotation = (Quaternion.Inverse(turn) * next).Normalized;
            turn = next;
            if (bone.ChildCount > 0) bone = bone.GetChild(0);
        }
    }

    // The last piece of each scarf end gets the length of the previous piece, because no bone marks its end.
    private static Vector3[] Ways(Transform end)
    {
        var count = 1;
        for (var bone = end; bone.ChildCount > 0; bone = bone.GetChild(0)) count++;
        var ways = new Vector3[count];
        var at = end;
        for (var i = 0; i < count; i++)
        {
            if (at.ChildCount > 0) at = at.GetChild(0);
            ways[i] = at.LocalPosition;
        }

        return ways;
    }
}
