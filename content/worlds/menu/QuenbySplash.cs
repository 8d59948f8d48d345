using Engine;

namespace Vimbrel.Content;

/// <summary>What the program opens first: a card with the maker's name, a lamp that is lit, perhaps news, and then the main menu.</summary>
public sealed class QuenbySplash() : Level(Palette.Dusk)
{
    /// <summary>The build's record names it, with the seconds for which it stays.</summary>
    public const string Card = "SplashCard";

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

        var canvas = new SceneObject("Canvas", typeof(RectTransform)).Add<Canvas>();
        canvas.Transform.SetParent(splash.Transform, keepWorldPlacement: false);
        var card = MenuParts.Area(canvas, Card);
        var image = card.Object.Add<SplashImage>();
        image.canvasGroup = card.Object.Add<CanvasGroup>();
        image.fader = card.Object.Add<CanvasGroupFader>();
        (image.fader.canvasGroup, image.fader.fadeInDuration, image.fader.fadeOutDuration) = (image.canvasGroup, 0.25f, 0.2f);
        MenuParts.Area(card, "Name").At(0.5f, 0.5f, 512f, 512f).Picture("Menu/Maker");
    }
}
