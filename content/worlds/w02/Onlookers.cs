using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Adds lit windows in which the silhouettes of people appear and disappear.</summary>
internal static class Onlookers
{
    private const int Width = 24, Height = 30, People = 4;

    private static Texture2D? sheet;

    static Onlookers() => CleanStart.Register(static () => sheet = null);

    /// <summary>Adds a window at each of the given positions, in front of a wall.</summary>
    /// <param name="name">The name of the house.</param>
    /// <param name="size">Width and height of a window in metres.</param>
    /// <param name="places">Positions of the windows, at the middle of their lower edges.</param>
    public static void Windows(this Scenery town, string name, Vector2 size, params ReadOnlySpan<Vector3> places)
    {
        var pane = new Mesh("Window with somebody")
        {
            Vertices = [new(-size.x / 2f, 0f, 0f), new(-size.x / 2f, size.y, 0f), new(size.x / 2f, size.y, 0f), new(size.x / 2f, 0f, 0f)],
            Normals = [Vector3.Back, Vector3.Back, Vector3.Back, Vector3.Back],
            Uvs = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)],
            Colors = [Color.White, Color.White, Color.White, Color.White],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        var lit = new Material("Level/Paper") { Name = "Window with somebody" };
        lit.SetTexture("_MainTex", sheet ??= Draw(town.Palette.Window));
        lit.SetFloat("_GlowAmt", 0.25f);
        for (var i = 0; i < places.Length; i++)
        {
            var window = new SceneObject($"{name} {i + 1}") { Transform = { Position = places[i] } };
            window.Add<MeshFilter>().SharedMesh = pane;
            var renderer = window.Add<MeshRenderer>();
            renderer.SharedMaterial = lit;
            var who = window.Add<SpriteSheetTextureSetter>();
            who.renderer = renderer;
            who.random = true;
            who.xAmount = People;
            var stands = window.Add<RendererPingable>();
            stands.active = i % 2 == 0;
            var comes = Machine.Part<RandomPingableTimer>(window.Transform, $"{name} {i + 1} comes and goes");
            (comes.minTime, comes.maxTime) = (2.5f, 9f);
            new Signal(comes.targets).Then(Order.To(stands));
            new Signal(Machine.Part<PingSelf>(comes.Transform, $"{name} {i + 1} lives here").pingThis)
                .Then(Order.Control(comes, PlayControls.Play));
        }
    }

    /// <summary>Draws the texture with four silhouettes next to each other: a hat, a bun, a child, a cat.</summary>
    private static Texture2D Draw(Color light)
    {
        var picture = new Texture2D(Width * People, Height) { Name = "Onlookers", Wrap = TextureWrap.Clamp };
        var dark = new Color(0.22f, 0.17f, 0.26f);
        for (var who = 0; who < People; who++)
        {
            for (var y = 0; y < Height; y++)
            {
                for (var x = 0; x < Width; x++)
                {
                    float u = (x + 0.5f) / Width * 2f - 1f, v = (y + 0.5f) / Height * 2f;
                    var tall = who switch { 2 => 0.7f, 3 => 0.45f, _ => 1f };
                    picture.SetPixel(who * Width + x, y, IsSomebody(who, u, v / tall) ? dark : light);
                }
            }
        }

        return picture;
    }

    private static bool IsSomebody(int who, float x, float y)
    {
        bool Ball(float middle, float height, float radius) => (x - middle) * (x - middle)
            + (y - height) * (y - height) * 0.8f < radius * radius;
        if (y < 0.55f - 0.5f * x * x && MathF.Abs(x) < 0.7f) return true;
        if (Ball(0f, 0.85f, 0.32f)) return true;
        return who switch
        {
            0 => y is > 1.08f and < 1.16f && MathF.Abs(x) < 0.5f || (y is >= 1.16f and < 1.5f && MathF.Abs(x) < 0.3f),
            1 => Ball(0f, 1.3f, 0.17f),
            3 => y is > 1f and < 1.45f && MathF.Abs(MathF.Abs(x) - 0.22f) < (1.45f - y) * 0.3f,
            _ => false,
        };
    }
}
