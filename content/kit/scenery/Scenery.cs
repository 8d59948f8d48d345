using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// What a level is built from: pieces of card with their colliders and walkable floors, and the light painted on them.
/// The pieces themselves are operations on this class, one file for each kind.
/// </summary>
public sealed class Scenery(Palette palette)
{
    private readonly List<(MeshFilter Shown, Card Card)> pieces = [];

    public Palette Palette { get; } = palette;

    /// <summary>Where one can walk, and what stands in the way of the hero's shoulders.</summary>
    public NavigationMeshBuilder Walkable { get; } = new() { Clearance = HeroMeasures.Clearance, Lift = HeroMeasures.MeshLift };

    public PaintedLight Light { get; } = new(palette.Daylight);

    /// <summary>
    /// Chooses a piece's tints and small differences. The chance belongs to its kind and place, so that one piece more changes nothing
    /// elsewhere. </summary>
    public static RandomSource ChanceOf(string kind, Vector3 at) =>
        new(NameHash.Of(string.Create(CultureInfo.InvariantCulture, $"{kind} {at.x:0.00} {at.y:0.00} {at.z:0.00}")));

    /// <summary>What drifts before the stage hangs here, once the room has its eye.</summary>
    internal ParallaxObjectController? Sheets { get; set; }

    /// <summary>Rains, or waits for it.</summary>
    internal RainController? Weather { get; set; }

    /// <summary>What smoke is made of.</summary>
    internal Material Puff { get; } = CutPaper.Material("Puff",
        static (x, y) => 1f - MathF.Sqrt(x * x + y * y) - 0.07f * MathF.Abs(MathF.Sin(3f * MathF.Atan2(y, x))));

    /// <summary>What sways in the wind, and bows to the hero.</summary>
    internal Material Blades { get; } = new("Level/Grass") { Name = "Grass" };

    internal Material Waves { get; } = new("Level/Water") { Name = "Water" };

    private Material Paper { get; } = new("Level/Paper") { Name = "Paper" };

    /// <summary>What shines is made of this.</summary>
    internal Material Lit { get; } = MakeLit();

    /// <summary>Puts a card on the stage; it gets its light when the level is finished.</summary>
    public SceneObject Place(string name, Card card, Vector3 at, float degrees = 0f, Transform? under = null)
    {
        var thing = new SceneObject(name);
        thing.Transform.SetParent(under, keepWorldPlacement: false);
        thing.Transform.LocalPosition = at;
        thing.Transform.LocalRotation = Quaternion.Euler(0f, degrees, 0f);
        var shown = thing.Add<MeshFilter>();
        thing.Add<MeshRenderer>();
        pieces.Add((shown, card));
        return thing;
    }

    /// <summary>Gives a thing a solid box and keeps its ground free of the walkable mesh.</summary>
    public void Solid(SceneObject thing, Vector3 low, Vector3 high)
    {
        var box = thing.Add<BoxCollider>();
        (box.Center, box.Size) = ((low + high) * 0.5f, high - low);
        Vector2 Corner(float x, float z)
        {
            var corner = thing.Transform.TransformPoint(new Vector3(x, 0f, z));
            return new Vector2(corner.x, corner.z);
        }

        // What one can simply step onto is in nobody's way.
        var foot = thing.Transform.Position.y;
        Walkable.Block(thing.Name, foot + low.y - 0.1f, foot + high.y - 0.05f, Corner(low.x, low.z), Corner(low.x, high.z),
            Corner(high.x, high.z), Corner(high.x, low.z));
    }

    /// <summary>Gives a placed thing a material of its own in place of painted paper.</summary>
    public void Keep(SceneObject thing, Material material) => thing.Get<MeshRenderer>()!.SharedMaterial = material;

    /// <summary>Hangs the sky, paints the light on everything and makes the meshes, also the walkable one. Once, at the end; for
    /// levels the workshop does it.</summary>
    public void Finish()
    {
        PaintedSky.Hang(Palette);
        Content.Sheets.Rain(this);
        Spiders.AddLeader();
        foreach (var (shown, card) in pieces)
        {
            var at = shown.Transform.LocalToWorld;
            var turn = shown.Transform.Rotation;
            var renderer = shown.Get<MeshRenderer>()!;
            var isPaper = renderer.SharedMaterial is null;
            // Blades bend.
            var mesh = card.Fold(shown.Object.Name, (place, normal, color) => Light.Fall(at.MultiplyPoint(place), turn * normal, color),
                isFlat: !ReferenceEquals(renderer.SharedMaterial, Blades));
            shown.SharedMesh = mesh;
            if (isPaper) renderer.SharedMaterials = mesh.SubMeshCount > 1 ? [Paper, Lit] : [Paper];
        }

        pieces.Clear();
        new SceneObject("Walkable").Add<NavigationMesh>().Triangles = Walkable.Build();
    }

    private static Material MakeLit()
    {
        var lit = new Material("Level/Paper") { Name = "Lit paper" };
        lit.SetFloat("_GlowAmt", 0.7f);
        return lit;
    }
}
