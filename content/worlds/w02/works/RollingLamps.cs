using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>Adds lamps on wheels, whose light points away from the hero and shows how far they will roll when he kicks them.</summary>
public static class RollingLamps
{
    /// <summary>Size of a floor cell in metres.</summary>
    public const float Cell = 2f;

    /// <summary>Height of the iron floor's surface in metres.</summary>
    private const float Iron = 0.01f;

    private const float Half = 0.62f, Height = 1.1f;

    /// <summary>Adds the floor made of iron, the only ground on which the lamps roll. It can have a gap, which stops them.</summary>
    public static void IronFloor(this Scenery scenery, string name, Vector3 low, int columns, int rows, (int Column, int Row)? gap = null)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.5f };
        var floor = scenery.Place(name, card, low).SoundsLike(SubstanceType.Metal01);
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                if ((column, row) == gap) continue;
                float x = column * Cell, z = row * Cell;
                card.Paint(Color.Lerp(palette.Stone, Color.Black, 0.1f + (column + row) % 2 * 0.14f))
                    .Box(new Vector3(x + 0.04f, 0f, z + 0.04f), new Vector3(x + Cell - 0.04f, 0.03f, z + Cell - 0.04f));
                Barriers.Shut(floor, new Vector3(x + Cell / 2f, Iron - 0.1f, z + Cell / 2f), new Vector3(Cell, 0.2f, Cell));
            }
    }

    public static Block RollingLamp(this Scenery scenery, string name, Vector3 at)
    {
        var palette = scenery.Palette;
        var dark = Color.Lerp(palette.Stone, Color.Black, 0.55f);
        var green = new Color(0.34f, 0.66f, 0.56f);
        var card = new Card { Fineness = 0.5f }.At(0f, -Height / 2f, 0f).Paint(dark).Block(-0.5f, 0f, 0f, 0.16f, 0.28f, 1.1f)
            .Block(0.5f, 0f, 0f, 0.16f, 0.28f, 1.1f).Paint(palette.Gold).Block(0f, 0.14f, 0f, 1.2f, 0.16f, 1.2f)
            .Paint(green).Cone(12, 0.42f, 0.52f, 0.3f, 0.7f).Shine(new Color(1f, 0.88f, 0.52f)).Cone(12, 0.40f, 0.34f, 0.7f, 0.86f)
            .Paint(green).Cone(12, 0.5f, 0.1f, 0.86f, 1.05f);
        var lamp = scenery.Place(name, card, at + Vector3.Up * (Height / 2f + Iron));
        Barriers.Shut(lamp, default, new Vector3(Half * 2f, Height, Half * 2f));
        lamp.Add<RigidBody>().IsKinematic = true;

        var pointer = Below(lamp.Transform, "Pointer").Object.Add<ControlledTransform>();
        var faces = Below(lamp.Transform, "Looks at the hero").Object.Add<FaceTargetPingable>();
        faces.controlledTransform = pointer;
        faces.includePlayerInTargets = true;
        faces.active = true;
        faces.speed = 9999f;
        faces.lockX = true;
        faces.lockZ = true;

        var slider = lamp.Add<GridSliderPingable>();
        slider.gridSize = Cell;
        slider.moveDuration = 0.28f;
        slider.groundLayers = 1 << Layers.Default;
        slider.directionTransform = pointer;
        var looksAgain = Below(lamp.Transform, name + " looks again").Object.Add<PingableTimer>();
        looksAgain.delay = 0.1f;
        new Signal(looksAgain.targets).Then(Order.Number(slider, 0));
        var starts = Below(lamp.Transform, name + " is awake").Object.Add<PingSelf>();
        new Signal(starts.pingThis).Then(Order.Control(looksAgain, PlayControls.Play));

        var kicked = lamp.Add<UseableRelay>();
        kicked.useType = UseType.Kick;
        var free = lamp.Add<FreeToRoll>();
        (free.slider, free.kicked) = (slider, kicked);
        const float away = Half + 0.42f;
        var places = Starters.Reach(lamp, new Vector3(0f, -Height / 2f, -away), "OBJECT_LAMP", "ACTION_KICK").interactNodesParent!;
        foreach (var way in (ReadOnlySpan<Vector3>)[Vector3.Forward, Vector3.Left, Vector3.Right])
            Starters.PlaceBefore(places, $"Place {way.x:0} {way.z:0}", way * away + Vector3.Down * (Height / 2f));

        var (rolls, stands) = lamp.Voice("SliderRun");
        new Signal(kicked.activations).Then(Order.Number(slider, 0), rolls, Order.To(slider).After(0.05f));
        new Signal(slider.onMoveFinished).Then(stands);
        Strip(lamp, slider);
        return new Block(slider);
    }

    /// <summary>Adds a strip of light on the floor in front of a lamp, as long as the distance that the lamp would roll.</summary>
    private static void Strip(SceneObject lamp, GridSliderPingable slider)
    {
        var turns = Below(lamp.Transform, "Strip");
        var light = Below(turns, "Light").Object.Add<Projector>();
        light.Transform.LocalPosition = new Vector3(0f, 0.4f, 0f);
        light.Transform.LocalRotation = Quaternion.LookRotation(Vector3.Down, Vector3.Left);
        light.Material = new Material("Level/Decal") { Name = "Strip of light", Color = new Color(1f, 0.90f, 0.50f, 0.62f) };
        light.Material.SetTexture("_ShadowTex", Glow());
        (light.Far, light.IgnoredLayers) = (1.2f, 1 << GameLayers.Player);
        var strip = lamp.Add<GridSliderProjectorLight>();
        strip.gridSlider = slider;
        strip.projectorOrigo = turns;
        strip.projector = light;
        (strip.minimumPlayerRadius, strip.maximumPlayerRadius) = (5f, 8f);
        (strip.fadeInDuration, strip.fadeOutDuration) = (0.2f, 0.1f);
        strip.shaderDistancePropertyName = "_Reach";
    }

    /// <summary>Returns the texture of the strip of light on the floor, which fades out towards both long edges.</summary>
    private static Texture2D Glow() =>
        PaintedTexture.Fade("Strip of light", static (_, y) => (0.86f - MathF.Abs(y)) * 5f, size: 32);

    private static Transform Below(Transform parent, string name)
    {
        var thing = new SceneObject(name).Transform;
        thing.SetParent(parent, keepWorldPlacement: false);
        return thing;
    }
}
