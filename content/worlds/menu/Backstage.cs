using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.Menu;

/// <summary>Builds the main menu's background: the theatre's stage from behind, with the closed curtain and the waiting knight.</summary>
internal sealed class Backstage
{
    private const float HalfHeight = 5.4f, Middle = 5.2f, Pitch = 9f, Distance = 30f;

    /// <summary>Half the width of the gap between both halves of the curtain, and half the width of the curtain.</summary>
    private const float Gap = 0.42f, HalfCurtain = 5.6f;

    private readonly Scenery stage;

    public Backstage(Scenery scenery)
    {
        stage = scenery;
        stage.Room(-16f, 34f);
        stage.BackOfHouse(new Vector3(-7.6f, 0f, 1.9f), 2.6f, 3.4f, 4);
        stage.BackOfHouse(new Vector3(-10.6f, 0f, 2.3f), 3.2f, 4.6f, 7);
        stage.BackOfHouse(new Vector3(19.4f, 0f, 2f), 2.4f, 3.2f, 2);
        stage.BackOfHouse(new Vector3(14.2f, 0f, 2.4f), 3.4f, 4.8f, 6);
        stage.BackOfHouse(new Vector3(22.6f, 0f, 2.2f), 3f, 3.8f, 5);
        Bags = stage.Ropes(-9.6f, -4.4f, 9.2f, 5);
        stage.Ropes(3f, 6.4f, 7.4f, 2);
        stage.AtticDoor(6.4f, 24f);
        stage.BackOfMoon(new Vector3(7.9f, 6.6f, 1.6f));
        stage.Ropes(13f, 23f, 7.6f, 5);
        stage.LampBoard(new Vector3(10.4f, 0f, 0.4f));
        stage.PromptBook(new Vector3(15.4f, 0f, 0f));
        stage.StickeredTrunk(new Vector3(18.5f, 0f, 0f));
        // The game's name is rotated, because the camera sees it from behind.
        stage.Name("VIMBREL", new Vector3(0f, 9.9f, 1f), 1.05f, lean: 0f).Rotation = Quaternion.Euler(0f, 180f, 0f);
        for (var y = 1f; y < 9f; y += 2f) stage.Light.Lamp(new Vector3(0f, y, 0.4f), 2.8f, new Color(1f, 0.78f, 0.5f), 0.8f);

        stage.GleamOfTheGap(Gap, 4.6f);
        stage.PaintPots(new Vector3(4.1f, 0f, 0.2f));
        foreach (var (x, y, size) in ((float, float, float)[])[(6.7f, 8.8f, 0.5f), (9.1f, 9.2f, 0.34f), (-6.3f, 9.5f, 0.4f)])
            stage.BackOfStar(new Vector3(x, y, 1.2f), size);

        var reel = new Vector3(-0.1f, 0f, 0.3f);
        stage.ReelOfThread(reel);
        Waiting = new SceneObject("Who waits").Add<WhoWaits>();
        (var lid, Waiting.scarf) = stage.BoxWithScarf(new Vector3(-3f, 0f, 0.4f));
        Waiting.knight = WaitingKnight.Add(reel);
        Scenes = new SmallScenes(stage, Waiting, lid, HalfCurtain, Gap);
        Worlds = new SceneObject("World behind").Add<MainMenuBackgroundController>();
        Worlds.backgroundHolder = Worlds.Transform;
        WorldsBehind.GiveTo(Worlds);
        Front = HangFront();
    }

    public static Palette Night { get; } = Palette.Dusk with
    {
        Daylight = 0.42f, Path = new Color(0.66f, 0.56f, 0.50f), Wood = new Color(0.42f, 0.32f, 0.32f)
    };

    public WhoWaits Waiting { get; }

    /// <summary>The sandbags on whose ropes the menu's first page hangs.</summary>
    public Nodding[] Bags { get; }

    public SmallScenes Scenes { get; }
    public MainMenuBackgroundController Worlds { get; }

    /// <summary>The curtain, the game's name and the footlights, which are visible until the title screen closes.</summary>
    public PulledAway[] Front { get; }

    /// <summary>Creates the camera. It looks almost horizontally and moves between three positions.</summary>
    public static StepMoverPingable Eye(Scenery scenery)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        var turn = Quaternion.Euler(Pitch, 0f, 0f);
        camera.Orthographic = true;
        camera.OrthographicSize = HalfHeight;
        camera.Near = 1f;
        camera.Far = 60f;
        camera.ClearColor = Color.Black;
        Views.AddEffects(scenery, camera);

        var eye = camera.Object.Add<StepMoverPingable>();
        eye.stateParent = new SceneObject("Places").Transform;
        foreach (var x in (float[])[0f, 4.5f, 11f])
        {
            var place = new SceneObject("Place").Transform;
            place.SetParent(eye.stateParent, keepWorldPlacement: false);
            place.LocalPosition = new Vector3(x, Middle, 0f) - turn * Vector3.Forward * Distance;
        }

        camera.Transform.SetPlacement(eye.stateParent.GetChild(0).Position, turn);
        eye.interpolation = Interpolation.QuadraticEaseInOut;
        eye.updateMode = UpdateMode.UnscaledTime;
        eye.fixedDuration = true;
        eye.movementDuration = 0.18f;
        return eye;
    }

    private PulledAway[] HangFront()
    {
        // Objects near the camera appear lower on the screen, so they are raised.
        const float near = -8f, lift = 1.3f;
        var front = new SceneObject("Front").Transform;
        foreach (var side in (float[])[-1f, 1f]) stage.Curtain(new Vector3(side * 13.4f, lift, near), side, 13.6f).SetParent(front);
        stage.Name("VIMBREL", new Vector3(0f, 8.9f, near - 1f), 2.3f, lean: 0f).SetParent(front);
        var lights = stage.Footlights(new Vector3(0f, lift + 0.4f, near - 1.4f), 27f);
        for (var x = -9f; x < 10f; x += 3f) stage.Light.Lamp(new Vector3(x, 5.6f, near - 4f), 6f, stage.Palette.Lamp, 0.75f);
        PulledAway[] pulled = [Pulled("Curtain goes up", front, new Vector3(0f, 14f, 0f)),
            Pulled("Lights go down", lights, new Vector3(0f, -3f, 0f))];
        foreach (var part in pulled) part.leaves = true;
        return pulled;
    }

    internal static PulledAway Pulled(string name, Transform thing, Vector3 way)
    {
        var pull = new SceneObject(name).Add<PulledAway>();
        (pull.thing, pull.way) = (thing, way);
        return pull;
    }
}
