using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using TileLayout = PatternStepTileController.TileLayout;
using TileType = PatternStepTileController.TileLayout.TileType;

namespace Vimbrel.Content;

/// <summary>Adds floors of stones that rise out of the ground, light up, sink under the hero and check his steps.</summary>
public static class StepFloors
{
    private const float StoneSize = 1.86f;

    /// <summary>
    /// Colours that are added to that of a stone; negative values darken it. The stones of the path are bright, completed ones dim, and
    /// wrong ones dark violet, but not so dark that the flower on them disappears.
    /// </summary>
    private static readonly Color Wrong = new(-0.52f, -0.48f, -0.16f), Way = new(1f, 0.62f, 0.10f, 0.34f),
        Done = new(-0.53f, -0.08f, 0.07f), Wave = new(0.3f, 0.7f, 1f, 0.3f);

    private static PatternStepTile? stone;

    static StepFloors() => CleanStart.Register(static () => stone = null);

    public static void Add(Workshop workshop)
    {
        stone = workshop.Keep("machines").AddTemplate("Machines/Step stone", static () => MakeStone());
        workshop.Resources.Add(SavedTileLayouts.RESOURCE_PATH,
            new TextAsset(FieldJson.Write(new SavedTileLayouts { savedLayouts = [.. Layouts()] })));
    }

    /// <summary>
    /// Adds a floor of stones, each two metres wide, centred at a position. Rows run to the left, columns towards the camera. The stones
    /// appear when the puzzle begins or shows its path.
    /// </summary>
    public static StepFloor StepFloor(this Scenery scenery, string name, Vector3 at, StepLayout layout, bool isSecretive = false)
    {
        var floor = new SceneObject(name) { Transform = { Position = at } }.Add<PatternStepTileController>();
        floor.instantiateTiles = true;
        floor.tileTemplate = stone;
        floor.currentlySelectedLayout = (int)layout;
        floor.pathColor = isSecretive ? Wrong : Way;
        floor.failColor = Wrong;
        floor.waveColor = Wave;
        floor.tileDownColor = Done;
        floor.timeBetweenGlow = 0.5f;
        var dance = new StepFloor(floor);
        dance.Stepped.Then(floor.Object.Voice("TileRight").Play);
        dance.Stumbled.Then(floor.Object.Voice("TileWrong").Play);
        return dance;
    }

    /// <summary>Adds stones without a puzzle. When the hero steps on a stone, it lights up and plays a note, or goes dark again.</summary>
    public static void PlayfulStones(this Scenery scenery, string name, float size, params ReadOnlySpan<Vector3> places)
    {
        var floor = new SceneObject(name).Add<PatternlessStepTileController>();
        // The notes are heard from the middle of the stones.
        foreach (var place in places) floor.Transform.Position += place / places.Length;
        foreach (var place in places)
        {
            var tile = MakeStone();
            tile.Object.Name = $"Stone {floor.Transform.ChildCount + 1}";
            tile.Transform.SetParent(floor.Transform, keepWorldPlacement: false);
            (tile.Transform.Position, tile.Transform.LocalScale) = (place, new Vector3(size, 0.4f, size));
        }

        new Signal(floor.onTileActivate).Then(floor.Object.Voice("TileRight").Play);
    }

    private static IEnumerable<TileLayout> Layouts()
    {
        yield return Layout("Practice", 3, 2, "110 141", isStrict: true, (0, 0), (1, 0), (0, 1), (2, 1));
        yield return Layout("Open", 3, 2, "111 111", isStrict: false, (0, 0), (1, 0), (2, 0), (2, 1), (1, 1), (0, 1));
        yield return Layout("Drum", 4, 2, "1111 4411", isStrict: true, (3, 0), (3, 1), (2, 1), (2, 0), (1, 0), (0, 0));
        yield return Layout("Horn", 4, 2, "1011 1101", isStrict: true, (2, 1), (1, 0));
        yield return Layout("Clock", 4, 4, "1010 1441 1440 0101", isStrict: true, (0, 2), (0, 1), (0, 0), (2, 0), (3, 1), (3, 3), (1, 3));
        yield return Layout("Clock by day", 4, 4, "1101 0441 1441 1011", isStrict: true, (0, 0), (1, 0), (3, 0), (3, 1), (3, 2),
            (3, 3), (2, 3), (0, 3), (0, 2));
    }

    /// <summary>Creates a layout from its stones, row by row: 1 is a correct stone, 0 a wrong one, 4 a gap.</summary>
    private static TileLayout Layout(string name, int columns, int rows, string stones, bool isStrict,
        params ReadOnlySpan<(int Column, int Row)> way)
    {
        var layout = new TileLayout { name = name, size = new TileLayout.TileVisuals(columns, rows), lockable = isStrict };
        layout.validTiles = Array.ConvertAll(stones.Replace(" ", "", StringComparison.Ordinal).ToCharArray(),
            static sign => (TileType)(sign - '0'));
        foreach (var (column, row) in way) layout.glowPoints.Add(new TileLayout.TileVisuals(column, row));
        return layout;
    }

    private static PatternStepTile MakeStone()
    {
        var thing = new SceneObject("Step stone");
        var half = StoneSize / 2f;
        Color top = new(0.66f, 0.56f, 0.50f), side = new(0.44f, 0.36f, 0.40f);
        var card = new Card { Fineness = 0.6f }.Paint(side).Box(new Vector3(-half, -0.1f, -half), new Vector3(half, 0.1f, half));
        card.Paint(top).Box(new Vector3(-half + 0.07f, 0.1f, -half + 0.07f), new Vector3(half - 0.07f, 0.13f, half - 0.07f));
        card.Paint(Color.Lerp(top, Color.White, 0.4f));
        for (var petal = 0; petal < 8; petal++)
            card.At(0f, 0.14f, 0f, petal * 45f).Side(new(0f, 0f, 0.14f), new(-0.11f, 0f, 0.36f), new(0f, 0f, 0.54f), new(0.11f, 0f, 0.36f));

        var shape = new SceneObject("Stone");
        shape.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        shape.Add<MeshFilter>().SharedMesh = card.Fold("Step stone");
        var tile = thing.Add<PatternStepTile>();
        tile.Identifier = (short)Identifier.Ignore;
        tile.renderer = shape.Add<MeshRenderer>();
        tile.renderer.SharedMaterial = new Material("Level/Paper") { Name = "Step stone" };

        // The trigger is smaller than the stone, so that only the stone on which the player means to step reacts.
        var feet = new SceneObject("Feet");
        feet.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        feet.Transform.LocalPosition = Vector3.Up * 0.7f;
        tile.trigger = feet.Add<BoxCollider>();
        (tile.trigger.IsTrigger, tile.trigger.Size) = (true, new Vector3(1.5f, 1.2f, 1.5f));

        var down = new SceneObject("Down").Transform;
        down.SetParent(thing.Transform, keepWorldPlacement: false);
        down.LocalPosition = Vector3.Down * 0.1f;
        var sinking = shape.Add<TransformInterpolatee>();
        (sinking.transformToModify, sinking.targetTransform) = (shape.Add<ControlledTransform>(), down);
        tile.moveInterpolator = thing.Add<TInterpolator>();
        tile.moveInterpolator.durationIn = 0.08f;
        tile.moveInterpolator.durationOut = 0.2f;
        tile.moveInterpolator.interpolateeBehaviours = [sinking];
        tile.colorChangeSpeed = 3f;
        return tile;
    }
}
