/*
 * Build only creates objects and connects their components; the sequence itself is left to
 * SplashScreen, which gets the video player, the fade and two possible destinations, the main menu
 * and a demo entry point. The notice board goes to the launcher bridge as its screen. The maker's
 * name is a card on a canvas that belongs to the splash object.
 */
using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>
/// The program's first scene: the maker's name, a short video of a lamp, the notice board if there is news, and then the main menu.
/// </summary>
public sealed class QuenbySplash() : Level(Palette.Dusk)
{
    public const string Film = "Films/Lamp.avi";

    public override string Name => nameof(SceneIdentifier.QuenbySplash);

    protected override void Build(Scenery scenery)
    {
        new SceneObject("Start").Add<Initialize>();
        var splash = new SceneObject("Splash").Add<SplashScreen>();
        splash.Object.Add<Camera>().ClearColor = Color.Black;
        splash.sceneLoad = new SplashScreenSceneLoad { scene = SceneIdentifier.MainMenu };
        splash.retaildemoSceneLoad = new SplashScreenSceneLoad
        {
            mode = SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint, entryPoint = SceneEntryPoint.W01_L01_Demo_E01,
        };
        splash.fadeSettings = new ScreenFader.Settings { fadeOutDuration = 0.3f };
        splash.player = new SceneObject("Film").Add<VideoPlayer>();
        splash.player.Source = Film;

        var bridge = new SceneObject("News").Add<VimbrelLauncherBridge>();
        bridge.screen = NewsBoard.Add();

        // The light bar of the gamepad shows the colours of the current world.
        new SceneObject("Gamepad's lamp").Add<PS4SceneLight>().lights =
        [
            Shines(World.None, Palette.Dusk), Shines(World.Thehub, Palette.Dusk), Shines(World.ZevezozIziva, Palette.Meadow),
            Shines(World.ClockworkTown, Palette.Clockwork), Shines(World.TheHollow, Palette.Hollow),
        ];

        var canvas = new SceneObject("Canvas", typeof(RectTransform)).Add<Canvas>();
        canvas.Transform.SetParent(splash.Transform, keepWorldPlacement: false);
        var card = MenuParts.Area(canvas, StartUp.SplashCard);
        var image = card.Object.Add<SplashImage>();
        image.canvasGroup = card.Object.Add<CanvasGroup>();
        image.fader = card.Object.Add<CanvasGroupFader>();
        // SplashImage and its fader must share the group of this card, otherwise the fader would
        // change the alpha of something else.
        image.fader.canvasGroup = image.canvasGroup;
        image.fader.fadeInDuration = 0.25f;
        image.fader.fadeOutDuration = 0.2f;
        MenuParts.Area(card, "Name").At(0.5f, 0.5f, 512f, 512f).Picture("Menu/Maker");
    }

    /// <summary>
    /// The gradient runs from the first sky colour to the cloth colour in the middle and back
    /// again. Start and end are equal, so it can repeat without a jump, and the single alpha key
    /// keeps it opaque throughout.
    /// </summary>
    private static PS4SceneLight.SceneLight Shines(World world, Palette palette) => new()
    {
        world = world,
        levelGradient = new Gradient([new Gradient.ColorKey(palette.Sky[0], 0f), new Gradient.ColorKey(palette.Cloth, 0.5f),
            new Gradient.ColorKey(palette.Sky[0], 1f)], [new Gradient.AlphaKey(1f, 0f)]),
    };
}
