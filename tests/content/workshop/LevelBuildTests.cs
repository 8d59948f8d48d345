using System;
using System.IO;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Content.W00;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>An error in a level's code must stop the build with a message that names its location and the solution.</summary>
public sealed class LevelBuildTests : IDisposable
{
    /// <summary>An object that belongs to another scene.</summary>
    private static Transform? elsewhere;

    private readonly SteppedGame game = new();
    private readonly Workshop workshop;

    public LevelBuildTests()
    {
        elsewhere = game.Build(static () => new SceneObject("Far").Transform);
        workshop = new Workshop(Path.Combine(game.Host.DataFolder, "identifiers"));
    }

    public static TheoryData<string, Action<NavigationMeshBuilder>, string> Mistakes => new()
    {
        {
            "A ramp runs through the middle of a floor",
            static walkable =>
            {
                walkable.Walk("Floor", 0, new(0f, 0f, 0f), new(0f, 0f, 9f), new(9f, 0f, 9f), new(9f, 0f, 0f));
                walkable.Walk("Ramp", 0, new(3f, -1f, 3f), new(3f, 1f, 6f), new(5f, 1f, 6f), new(5f, -1f, 3f));
            },
            "Torn: The walkable floor of \"Ramp\" * Move one of the pieces there by a centimetre."
        },
        {
            "A field that is not optional is empty",
            static _ => new SceneObject("Drummer").Add<Musician>().hands = new SceneObject("Sticks").Transform,
            "Torn.scene*, object \"Drummer\", Musician: its field \"music\" isn't set. Set it where the object is created."
        },
        {
            "A saved wrapper has nothing to wrap",
            static _ => new SceneObject("Gate").Add<ControlledCollider>(),
            "Torn.scene*, object \"Gate\", ControlledCollider: Missing *ollider. Correct it where the object is created."
        },
        {
            "A wire leads nowhere",
            static _ => Plate().Add(new BehaviourTrigger()),
            "Torn.scene*, object \"Plate\", PlayerTriggerPingable: wire 1 of its output \"On (Enter/Exit)\" has no receiver. "
                + "Set one, or remove the wire."
        },
        {
            "A wire leads to something that has been removed",
            static _ =>
            {
                var gate = new SceneObject("Gate").Add<PingableRelay>();
                Plate().Add(gate);
                gate.Object.Destroy();
            },
            "Torn.scene*, object \"Plate\", PlayerTriggerPingable, refers to a destroyed object of type PingableRelay. "
                + "Remove or replace the reference."
        },
        {
            "A sender switches the same object on and off",
            static _ =>
            {
                var (output, gate) = (Plate(), new SceneObject("Gate").Add<ActivatableRelay>());
                output.Add(gate);
                output.Add(new BehaviourTrigger(gate, false, 0f));
            },
            "Torn.scene*, object \"Plate\", PlayerTriggerPingable: it activates \"Gate\" through 2 wires, *"
        },
        {
            "The hero stands in the meadow behind the level",
            static _ => Cast.Hero().Object.Transform.Position = new Vector3(25f, 0f, 12f),
            "Torn.scene*, object \"Hero\": it is outside the navmesh, at (25, 0, 12), and couldn't move. "
                + "Place it on walkable ground."
        },
        {
            "Nobody can enter a zone",
            static _ => Plate(),
            "Torn.scene*, object \"Plate\", PlayerTriggerPingable: Nobody can enter it: * Correct it where the object is created."
        },
        {
            "A sound comes from the corner of the level",
            static _ => new SceneObject("Bell").Add<AudioSource>().SpatialBlend = 1f,
            "Torn: the sound Bell would be heard from the corner of the level, *"
        },
        {
            "The hero's tag is misspelt",
            static _ => new SceneObject("Hero") { Tag = "Playr" },
            "Torn.scene*, object \"Hero\": unknown tag \"Playr\". Known tags: *, Player, *"
        },
        {
            "A material's value is misspelt",
            static _ =>
            {
                var lamp = new SceneObject("Lamp").Add<MeshRenderer>();
                lamp.SharedMaterial = new Material("Level/Paper") { Name = "Lamp" };
                lamp.SharedMaterial.SetFloat("_GlowAmmount", 1f);
            },
            "Torn.scene*, Lamp (Material): the shader Level/Paper has no property _GlowAmmount. *"
        },
        {
            "A font's file is misspelt",
            static _ => new SceneObject("Sign", typeof(RectTransform)).Add<TextElement>().Font = new FontAsset("Signs", "NotoSns"),
            "Torn.scene*, Signs (FontAsset): there is no font file NotoSns.ttf. The font files are in engine/interface/fonts."
        },
        {
            "An object refers to another level's",
            static _ => new SceneObject("Lift").Add<PushSphere>().geometry = elsewhere,
            "Torn.scene*, object \"Lift\", PushSphere, refers to * Add it to the same level or template, or to a bundle."
        },
    };

    public void Dispose() => game.Dispose();

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void Level_build_error_names_the_affected_object_and_suggests_a_solution(string mistake, Action<NavigationMeshBuilder> build,
        string sentence)
    {
        var error = Assert.Throws<InvalidDataException>(() =>
        {
            workshop.Add(new Torn(build));
            workshop.Write(game.Host.DataFolder, "Torn");
        });
        Assert.True(Array.Exists(error.Message.Split('\n'), line =>
            System.IO.Enumeration.FileSystemName.MatchesSimpleExpression(sentence, line.Trim())), $"{mistake}: {error.Message}");
    }

    [Fact]
    public void Duplicate_level_names_and_identifiers_are_rejected()
    {
        workshop.Add(new Torn(static _ => { }));
        workshop.Add(new Torn(static _ => { }));
        Assert.Contains("Two assets are named Torn.scene",
            Assert.Throws<InvalidDataException>(() => workshop.Write(game.Host.DataFolder, "Torn")).Message);

        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(game.Host.DataFolder, "identifiers")).FullName, "Torn.txt"),
            "4\t/Gate:Door\n4\t/Lift:Door\n");
        Assert.EndsWith("the identifier 4 is used twice. Delete the newer line; the next build assigns a new identifier.",
            Assert.Throws<FormatException>(() => new Workshop(Path.Combine(game.Host.DataFolder, "identifiers"))
                .Add(new Torn(static _ => { }))).Message);
    }

    [Fact]
    public void Object_copied_from_a_template_gets_no_permanent_identifier()
    {
        workshop.Add(new Torn(static _ => Plate()));
        var plate = workshop.Shared.AddTemplate("Plate", static () => new SceneObject("Plate").Add<PlayerTriggerPingable>());
        Assert.Equal(0, plate.Identifier);
        Assert.Throws<InvalidDataException>(() => workshop.Write(game.Host.DataFolder, "Torn"));
        Assert.Equal((short)Identifier.Ignore, plate.Identifier);
    }

    [Fact]
    public void Machines_at_the_origin_of_a_level_may_have_sounds()
    {
        workshop.Add(new Torn(static _ =>
        {
            var room = new Scenery(Palette.Meadow);
            room.Item("Key", InventoryItemType.WIND_UP_KEY, default);
            room.CrackedWall("Loose stones", default);
        }));
        Assert.DoesNotContain("corner of the level",
            Assert.Throws<InvalidDataException>(() => workshop.Write(game.Host.DataFolder, "Torn")).Message);
    }

    private static BehaviourTriggerCollection Plate() => new SceneObject("Plate").Add<PlayerTriggerPingable>().activations;

    /// <summary>A level with one floor and an additional error.</summary>
    private sealed class Torn(Action<NavigationMeshBuilder> build) : Level(Palette.Meadow)
    {
        public override string Name => "Torn";

        protected override void Build(Scenery scenery)
        {
            scenery.Walk("Ground", 20f, 0f, 29f, 9f, height: 0f);
            build(scenery.Walkable);
        }
    }
}
