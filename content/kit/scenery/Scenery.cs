using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Builds a level from pieces of card with their colliders, navmesh and baked light. Extension methods add the individual pieces, with one
/// file for each kind.
/// </summary>
public sealed class Scenery(Palette palette)
{
    private readonly List<(MeshFilter Shown, Card Card)> pieces = [];

    public Palette Palette { get; } = palette;

    /// <summary>The builder of the navmesh. It keeps a distance to obstacles that fits the hero's width.</summary>
    public NavigationMeshBuilder Walkable { get; } = new() { Clearance = HeroMeasures.Clearance, Lift = HeroMeasures.MeshLift };

    public PaintedLight Light { get; } = new(palette.Daylight);

    /// <summary>
    /// Returns a random source for the colours and small variations of a piece. It depends on the piece's kind and position, so that adding
    /// a piece doesn't change the others.
    /// </summary>
    public static RandomSource ChanceOf(string kind, Vector3 at) =>
        new(NameHash.Of(string.Create(CultureInfo.InvariantCulture, $"{kind} {at.x:0.00} {at.y:0.00} {at.z:0.00}")));

    /// <summary>The layers with floating objects in front of the stage; null until the room's camera exists.</summary>
    internal ParallaxObjectController? Sheets { get; set; }

    /// <summary>The room's rain; null if it never rains there.</summary>
    internal RainController? Weather { get; set; }

    /// <summary>The material of smoke.</summary>
    internal Material Puff { get; } = CutPaper.Material("Puff",
        static (x, y) => 1f - MathF.Sqrt(x * x + y * y) - 0.07f * MathF.Abs(MathF.Sin(3f * MathF.Atan2(y, x))));

    /// <summary>The material of grass, which sways in the wind and bends around the hero.</summary>
    internal Material Blades { get; } = new("Level/Grass") { Name = "Grass" };

    internal Material Waves { get; } = new("Level/Water") { Name = "Water" };

    private Material Paper { get; } = new("Level/Paper") { Name = "Paper" };

    /// <summary>The material of glowing card.</summary>
    internal Material Lit { get; } = MakeLit();

    /// <summary>Adds a card mesh to the level. Its light is baked when the level is finished.</summary>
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

    /// <summary>Adds a box collider to an object and removes the navmesh below it.</summary>
    public void Solid(SceneObject thing, Vector3 low, Vector3 high)
    {
        var box = thing.Add<BoxCollider>();
        (box.Center, box.Size) = ((low + high) * 0.5f, high - low);
        Vector2 Corner(float x, float z)
        {
            var corner = thing.Transform.TransformPoint(new Vector3(x, 0f, z));
            return new Vector2(corner.x, corner.z);
        }

        // The navmesh isn't removed where an obstacle is so low that the hero can step onto it.
        var foot = thing.Transform.Position.y;
        Walkable.Block(thing.Name, foot + low.y - 0.1f, foot + high.y - 0.05f, Corner(low.x, low.z), Corner(low.x, high.z),
            Corner(high.x, high.z), Corner(high.x, low.z));
    }

    /// <summary>Gives an object the specified material instead of the default paper material.</summary>
    public void Keep(SceneObject thing, Material material) => thing.Get<MeshRenderer>()!.SharedMaterial = material;

    /// <summary>
    /// Creates the sky, bakes the light and builds all meshes, including the navmesh. Must be called once at the end; for levels, the
    /// workshop calls it.
    /// </summary>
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
            // Vertices that the lighting doesn't need are removed from all meshes except grass, because grass bends.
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
