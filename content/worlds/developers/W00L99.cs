using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.Developers;

/// <summary>
/// A test room for developers' tools and prototypes. No door leads to it and it is never saved; "./play W00_L99" opens it.
/// </summary>
public sealed class W00L99() : Level(Palette.Dusk)
{
    public const string Room = "W00_L99";

    private Scenery room = null!;

    public override string Name => Room;

    protected override void Build(Scenery scenery)
    {
        room = scenery;
        room.Backdrop(new Vector3(0f, 0f, 12f));
        room.Floor("Floor", new Vector3(-9f, -1f, -4f), new Vector3(9f, 0f, 5f), room.Palette.Wood);
        AddListener();
        AddSteam();
        AddMill();
        AddScrap();
        AddNotes();

        var hero = Cast.Hero();
        hero.Object.Transform.Position = new Vector3(0f, 0f, -2f);
        room.Eye(hero, 5f);
    }

    /// <summary>Adds a pressure plate that writes each of its signals to the log.</summary>
    private void AddListener()
    {
        var listener = room.Place("Listener", new Card { Fineness = 0.5f }.Paint(room.Palette.Gold).Block(0f, 0f, 0f, 0.4f, 1f, 0.4f),
            new Vector3(-6f, 0f, 2.5f)).Add<DebugPingable>();
        var plate = room.Plate("Plate", new Vector3(-6f, 0f, 0f));
        plate.Begins.Then(Order.Switch(listener, true));
        plate.Ends.Then(Order.Switch(listener, false));
    }

    /// <summary>Adds steam, and a looped timeline that starts and stops it by calling methods by name.</summary>
    private void AddSteam()
    {
        const float seconds = 3f;
        var pipe = room.Place("Steam pipe", new Card { Fineness = 0.5f }.Paint(room.Palette.Stone).Block(0f, 0f, 0f, 1f, 0.3f, 1f),
            new Vector3(-2.5f, 0f, 2.5f));
        var steam = new SceneObject("Steam").Add<ControlledParticleSystem>();
        steam.Transform.SetParent(pipe.Transform, keepWorldPlacement: false);
        steam.particleSystem = Bursts.MakePlume();
        steam.particleSystem.Transform.SetParent(steam.Transform, keepWorldPlacement: false);

        var track = new InvokeMethodTrack { Name = "Steam" };
        track.clips.Add(new InvokeMethodClip { start = 0.5, duration = 1.0, TargetMethod = { invokable = "Play" } });
        track.clips.Add(new InvokeMethodClip { start = 1.5, duration = seconds - 1.5, TargetMethod = { invokable = "Stop" } });
        var director = pipe.Add<Director>();
        director.Asset = new Timeline { Name = "Steam pipe", tracks = { track } };
        (director.WrapMode, director.PlaysOnFirstActivation) = (DirectorWrap.Loop, true);
        director.SetBinding(track, steam);
        pipe.Add<ControlledTimelineDirector>().director = director;
    }

    /// <summary>Adds a windmill that rotates from one gas cloud to the next and blows away the cloud that it faces.</summary>
    private void AddMill()
    {
        var mill = room.Place("Old mill", new Card { Fineness = 0.5f }.Paint(room.Palette.Wood).Block(0f, 0f, 0f, 0.7f, 1.6f, 0.7f),
            new Vector3(3f, 0f, 2.5f));
        var wings = new SceneObject("Wings");
        wings.Transform.SetParent(mill.Transform, keepWorldPlacement: false);
        wings.Transform.LocalPosition = new Vector3(0f, 1.3f, 0.45f);
        var sails = new Card { Fineness = 0.5f }.Paint(room.Palette.Cloth);
        sails.Box(new Vector3(-0.9f, -0.12f, 0f), new Vector3(0.9f, 0.12f, 0.04f));
        sails.Box(new Vector3(-0.12f, -0.9f, 0f), new Vector3(0.12f, 0.9f, 0.04f));
        room.Place("Sails", sails, default, 0f, wings.Transform);

        var old = mill.Add<WindmillMockup>();
        (old.activated, old.wingRotationAxis) = (true, WindmillMockup.RotationAxis.Z);
        old.target = MakeCloud(new Vector3(3f, 0.5f, 4.4f));
        var (aside, ahead) = (MakeCloud(new Vector3(5.2f, 0.5f, 2.5f)), MakeCloud(new Vector3(3f, 0.5f, 0.6f)));
        old.directions = [Towards(old.target), Towards(aside), Towards(ahead)];
        CallAgain(mill, 2.5f, nameof(WindmillMockup.ToggleRotation), loops: true);
    }

    private Transform MakeCloud(Vector3 at)
    {
        var cloud = room.Place("Cloud", new Card { Fineness = 0.5f }.Paint(Color.Lerp(room.Palette.Leaves, Color.White, 0.4f))
            .Block(0f, 0f, 0f, 0.4f, 0.4f, 0.4f), at);
        cloud.Add<GasCloud>();
        return cloud.Transform;
    }

    private static Direction Towards(Transform cloud) => new() { target = cloud, gasClouds = [cloud] };

    /// <summary>Adds a scrap of paper that destroys itself after five seconds.</summary>
    private void AddScrap()
    {
        var scrap = room.Place("Scrap", new Card { Fineness = 0.5f }.Paint(Color.White).Block(0f, 0f, 0f, 0.5f, 0.02f, 0.4f),
            new Vector3(1f, 0.02f, -0.5f));
        scrap.Add<DestroySelf>();
        CallAgain(scrap, 5f, nameof(DestroySelf.DestroySceneObject), loops: false);
    }

    /// <summary>
    /// Adds debug components, such as the keys F1 to F6, which open the levels of the meadow, and a label that explains them.
    /// </summary>
    private static void AddNotes()
    {
        var notes = new SceneObject("Notes");
        notes.Add<DebugLevelChange>();
        notes.Add<DebugMoveCamera>();
        notes.Add<DebugMoveCharacter>();
        notes.Add<ObjectHealthDisplay>();
        var label = notes.Add<DebugLabel>();
        (label.text, label.color) = ("F1 to F6: the meadow", new Color(1f, 0.95f, 0.82f));
    }

    /// <summary>Adds an animator whose only clip has no movement, but calls a method at its end.</summary>
    private static void CallAgain(SceneObject thing, float seconds, string operation, bool loops)
    {
        var clip = new AnimationClip(operation, seconds, loops).Call(seconds * 0.98f, operation);
        var controller = new AnimatorController(operation);
        controller.Layer("Body").State("Waiting", clip);
        thing.Add<Animator>().Controller = controller;
    }
}
