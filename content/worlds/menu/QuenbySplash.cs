using Engine;

namespace Vimbrel.Content;

/// <summary>What the program opens first. It leads to the main menu.</summary>
public sealed class QuenbySplash() : Level(Palette.Dusk)
{
    public override string Name => nameof(SceneIdentifier.QuenbySplash);

    protected override void Build(Scenery scenery)
    {
        new SceneObject("Start").Add<Initialize>();
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.ClearColor = Color.Black;
        camera.Object.Add<SplashScreen>().sceneLoad = new SplashScreenSceneLoad { scene = SceneIdentifier.MainMenu };
    }
}
