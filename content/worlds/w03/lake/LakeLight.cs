using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>Light that opens the petals on the lake, either around a lantern or in two opposite beams.</summary>
public sealed class LakeLight : Component, IEnableable
{
    /// <summary>Half the opening angle of a beam, in degrees.</summary>
    private const float Spread = 20f;

    private static readonly List<LakeLight> All = [];

    public float radius = 1.1f;
    public bool isBeam;
    public bool isLit = true;

    /// <summary>Whether the light was off in the previous frame.</summary>
    private bool wasDark = true;

    /// <summary>Projectors that show the light on the ground.</summary>
    public Projector[] shown = [];

    static LakeLight() => CleanStart.Register(All.Clear);

    public bool IsActive
    {
        get => isLit;
        set => isLit = value;
    }

    /// <summary>Returns whether any light reaches a petal with the given centre and half size.</summary>
    public static bool FallsOn(Transform strip, Vector2 half)
    {
        foreach (var light in All)
            if (light.isLit && light.Touches(strip, half)) return true;
        return false;
    }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);

    protected override void OnFrame()
    {
        foreach (var beam in shown) beam.Enabled = isLit;
        if (!isBeam || !PlayerManager.PlayerExists) return;
        var wakes = isLit && wasDark;
        wasDark = !isLit;
        // When the light is switched on, the beam that follows the hero points to him immediately; otherwise the hit would seem to have
        // rotated the lamp.
        var way = (PlayerManager.Position - Transform.Position) with { y = 0f };
        if (!isLit || way.Length < 0.2f) return;
        // Near one of the four rows of petals, the beam points exactly along it, because it opens the whole row.
        var row = MathF.Abs(way.x) > MathF.Abs(way.z) ? new Vector3(way.x, 0f, 0f) : new Vector3(0f, 0f, way.z);
        if (Vector3.Angle(way, row) < Spread) way = row;
        Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.LookRotation(way), wakes ? 180f : 90f * Time.Delta);
    }

    private bool Touches(Transform strip, Vector2 half)
    {
        if (isBeam)
        {
            var way = (strip.Position - Transform.Position) with { y = 0f };
            return way.Length < radius && MathF.Abs(Vector3.Dot(way.Normalized, Transform.Forward)) > MathF.Cos(Angles.ToRadians(Spread));
        }

        var at = strip.InverseTransformPoint(Transform.Position);
        return new Vector2(Math.Max(MathF.Abs(at.x) - half.x, 0f), Math.Max(MathF.Abs(at.z) - half.y, 0f)).Length < radius;
    }
}
