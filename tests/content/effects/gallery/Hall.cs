using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// A hall of the effect gallery, with a stand for each effect and its name below. The stands are empty until the hall opens. Then each
/// effect must be visible and move.
/// </summary>
internal sealed class Hall
{
    public const int Columns = 5;

    private const int Width = 1280, Height = 720;
    private const float HalfHeight = 5.4f, Across = 3.7f, Behind = 5.6f;

    /// <summary>Seconds after the opening at which images are taken.</summary>
    private static readonly double[] Moments = [0.5, 1.15, 1.7];

    private readonly List<Stand> stands = [];
    private readonly Scenery set;

    private Hall(Palette palette, Bundle effects)
    {
        Effects = effects;
        set = new Scenery(palette);
        set.Floor("Hall", new Vector3(-14f, -1f, -12f), new Vector3(14f, 0f, 14f), Color.Lerp(palette.Ground, palette.Stone, 0.4f));
        set.Eye(new Vector3(0f, 0f, 0f), HalfHeight);
    }

    public Palette Palette => set.Palette;

    /// <summary>The particle bursts, trails and orbs of the built game.</summary>
    public Bundle Effects { get; }

    /// <summary>Fills a hall, opens it and saves its image as "pictures/gallery-name.png".</summary>
    public static void Show(string name, Palette palette, Action<Hall> furnish)
    {
        var window = new ShutteredWindow(new SdlWindow(name, new Vector2Int(Width, Height)));
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        var effects = WholeGame.Open(game, "effects");
        var hall = game.Build(() =>
        {
            var built = new Hall(palette, effects);
            furnish(built);
            built.set.Finish();
            Numbering.Number();
            return built;
        });
        game.StepFrames(1);
        var closed = Picture.OfScreen();
        foreach (var stand in hall.stands) stand.Root.SetActive(true);
        var pictures = new List<Picture>();
        var second = 0.0;
        foreach (var moment in Moments)
        {
            window.IsShut = true;
            game.Step(moment - second);
            second = moment;
            window.IsShut = false;
            game.StepFrames(1);
            pictures.Add(Picture.OfScreen());
        }

        pictures[1].Save($"gallery-{name}");
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
        var idle = hall.stands.FindAll(stand => !pictures.Exists(picture => stand.Differs(closed, picture)))
            .ConvertAll(static stand => stand.Name);
        Assert.True(idle.Count == 0, $"These stands show no effect: {string.Join(", ", idle)}.");
        var still = hall.stands.FindAll(stand => stand.Moves && !stand.Differs(pictures[0], pictures[1])
            && !stand.Differs(pictures[1], pictures[2])).ConvertAll(static stand => stand.Name);
        Assert.True(still.Count == 0, $"Nothing moves on these stands: {string.Join(", ", still)}.");
    }

    /// <summary>Adds a stand. The objects below its root become active when the hall opens.</summary>
    public void Stand(string name, Action<Transform> fill, bool moves = true)
    {
        var index = stands.Count;
        var at = new Vector3((index % Columns - Columns / 2) * Across, 0f, (1 - index / Columns) * Behind);
        set.Place("Plinth", new Content.Card().Paint(Palette.Path).Cone(20, 1.25f, 1.2f, 0f, 0.12f), at);
        new SceneObject("Sign") { Transform = { Position = at } }.Add<Sign>().text = name;
        var root = new SceneObject(name);
        root.SetActive(false);
        root.Transform.Position = at + Vector3.Up * 0.12f;
        fill(root.Transform);
        stands.Add(new Stand(name, root, moves));
    }
}

/// <summary>A stand for one effect: its name, the root of its objects, and whether the effect must move.</summary>
internal sealed record Stand(string Name, SceneObject Root, bool Moves)
{
    private const int HalfWidth = 105, Below = 25, Above = 125;

    /// <summary>Number of pixels that must change for a visible difference.</summary>
    private const int Noticed = 25;

    public bool Differs(Picture before, Picture after)
    {
        var middle = Camera.Main!.WorldToScreen(Root.Transform.Position);
        var changed = 0;
        for (var y = Math.Max(0, (int)middle.y - Below); y < Math.Min(before.Height, (int)middle.y + Above); y++)
        {
            for (var x = (int)middle.x - HalfWidth; x < (int)middle.x + HalfWidth; x++)
            {
                Color32 a = before[x, y], b = after[x, y];
                if (Math.Abs(a.r - b.r) + Math.Abs(a.g - b.g) + Math.Abs(a.b - b.b) > 24) changed++;
            }
        }

        return changed >= Noticed;
    }
}

/// <summary>Draws a text below its position.</summary>
internal sealed class Sign : Component
{
    public string text = "";

    protected override void OnImmediateDraw()
    {
        if (Camera.Main is not { } camera) return;
        var at = camera.WorldToScreen(Transform.Position);
        var size = Immediate.BoxSize(text);
        Immediate.Box(new Rect(at.x - size.x * 0.5f, camera.PixelHeight - at.y + 52f, size.x, size.y), text);
    }
}

/// <summary>Calls an action at regular intervals.</summary>
internal sealed class Again : Component
{
    public float seconds = 1f;
    public Action<int> what = static _ => { };

    private float left;
    private int times;

    protected override void OnFrame()
    {
        left -= Time.Delta;
        if (left > 0f) return;
        left += seconds;
        what(times++);
    }
}
