using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The tentacle's skeleton: twelve pieces of stem, a head, and four leaves around the head.</summary>
internal sealed class TentacleRig
{
    public const int Pieces = 12;

    /// <summary>Length from the ground to the head. An attack hits the ground at the same distance.</summary>
    public const float Height = 4f;

    public const float Piece = Height / Pieces;

    public TentacleRig()
    {
        Puppet.Bone("Stem1", "", 0f, 0f, 0f);
        for (var i = 2; i <= Pieces; i++) Puppet.Bone($"Stem{i}", $"Stem{i - 1}", 0f, Piece, 0f);
        Puppet.Bone("Head", $"Stem{Pieces}", 0f, Piece, 0f);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 4f);
            Puppet.Bone($"Leaf{i + 1}", "Head", sin * 0.12f, 0.02f, cos * 0.12f);
        }
    }

    public Puppet Puppet { get; } = new();

    public void Show(in TentaclePose pose)
    {
        Puppet.Shift("Stem1", new Vector3(0f, pose.Rise.x, 0f));
        for (var i = 0; i < Pieces; i++)
        {
            var at = (i + 0.5f) / Pieces;
            // The section near the ground bends only the lowest three pieces. Waves get larger towards the top.
            var root = i < 3 ? 1f / 3f : 0f;
            var stem = (1f - MathF.Abs(at * 2f - 0.8f)) / 5.6f;
            var top = MathF.Max(at - 0.45f, 0f) / 1.92f;
            var wave = MathF.Sin((pose.Wave.z - at * 0.9f) * MathF.Tau) * (0.25f + at);
            var side = MathF.Sin((pose.Wave.z - at * 0.9f + 0.25f) * MathF.Tau) * (0.25f + at);
            var bend = pose.Root * root + pose.Stem * stem + pose.Top * top + new Vector3(pose.Wave.x * wave, 0f, pose.Wave.y * side) / 4f;
            Puppet.Turn($"Stem{i + 1}", bend);
        }

        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 4f);
            Puppet.Turn(Puppet[$"Leaf{i + 1}"], Quaternion.AngleAxis(pose.Rise.y * 62f, new Vector3(cos, 0f, -sin)));
        }
    }
}
