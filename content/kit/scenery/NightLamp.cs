using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>
/// Makes a bright area in a dark room while the lamp is lit. Shaders support four lamps, so only the four that are closest to the hero are
/// used.
/// </summary>
public sealed class NightLamp : Component, IEnableable
{
    private const int Most = 4;

    /// <summary>Speed in metres per second at which the radius of the light grows and shrinks.</summary>
    private const float Growth = 7f;

    private static readonly ShaderProperty[] Places = ["_DarkLightPos1", "_DarkLightPos2", "_DarkLightPos3", "_DarkLightPos4"];
    private static readonly List<NightLamp> Burning = [];
    private static readonly Comparison<NightLamp> ByDistance = static (a, b) => a.distance.CompareTo(b.distance);

    public float radius = 3f;
    public bool isLit = true;

    /// <summary>Lets the hero light the lamp with a hit of his sword. While this is possible, the lamp's glass glimmers.</summary>
    public HitableStateBehaviour? wick;

    /// <summary>The renderer that glows while the lamp is lit.</summary>
    public Renderer? glowing;

    /// <summary>The light rays, which are scaled with the radius of the light.</summary>
    public Transform? rays;

    private float shown;
    private float distance;

    static NightLamp() => CleanStart.Register(Burning.Clear);

    public bool IsActive
    {
        get => isLit;
        set => isLit = value;
    }

    /// <summary>Lets an unlit lamp shine for a moment.</summary>
    public void Flare() => shown = radius;

    protected override void OnEnabled() => Burning.Add(this);

    protected override void OnDisabled()
    {
        Burning.Remove(this);
        if (Burning.Count == 0)
            foreach (var place in Places) ShaderGlobals.SetVector(place, default);
    }

    protected override void OnStart() => shown = isLit ? radius : 0f;

    protected override void OnAfterFrame()
    {
        if (ReferenceEquals(Burning[0], this)) ShareOut();
    }

    private static void ShareOut()
    {
        var middle = PlayerManager.PlayerExists ? PlayerManager.Position : default;
        foreach (var lamp in Burning)
        {
            lamp.distance = (lamp.Transform.Position - middle).Length;
            var target = lamp.isLit ? lamp.radius : 0f;
            lamp.shown += Math.Clamp(target - lamp.shown, -Growth * Time.Delta, Growth * Time.Delta);
            if (lamp.rays.Exists()) lamp.rays.LocalScale = Vector3.One * MathF.Max(lamp.shown / lamp.radius, 0.001f);
            var glimmer = lamp.wick is { isActive: true } ? 0.16f + 0.12f * MathF.Sin(2f * Time.Now + lamp.Transform.Position.x) : 0f;
            if (lamp.glowing.Exists())
                lamp.glowing.Material?.SetColor("_ExtraColor", new Color(1f, 0.66f, 0.24f, MathF.Max(lamp.shown / lamp.radius, glimmer)));
        }

        // The first lamp in the list updates all others. It is remembered here, so that it can be moved back to the first position after
        // sorting.
        var first = Burning[0];
        Burning.Sort(ByDistance);
        var count = 0;
        foreach (var lamp in Burning)
        {
            if (lamp.shown <= 0f) continue;
            var at = lamp.Transform.Position;
            ShaderGlobals.SetVector(Places[count], new Vector4(at.x, at.y, at.z, lamp.shown));
            if (++count == Most) break;
        }

        for (; count < Most; count++) ShaderGlobals.SetVector(Places[count], default);
        Burning.Remove(first);
        Burning.Insert(0, first);
    }
}
