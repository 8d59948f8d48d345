using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

/// <summary>The screen between two levels. It shows the route on a map while the next level is loading, and waits for the player.</summary>
public sealed class LoadScreen : Component
{
    public ControlledAudioSource? backgroundMusic;

    /// <summary>The volume of the music, which fades out with the map.</summary>
    public TInterpolator? backgroundMusicInterpolator;

    /// <summary>
    /// Converts the loading progress of the next level into the visible length of the routes on the map. At a progress of 0.9, loading
    /// pauses until the routes are fully drawn.
    /// </summary>
    public ExtendedCurve bezierAppearInterpolation = new();

    public float mapFadeInDuration = 0.5f;
    public List<WorldMap> maps = [];
    public LoadScreenContinueButton? button;

    /// <summary>The parent of the map. The map is drawn behind all other children.</summary>
    public Transform canvas = null!;

    private static LoadScreen? instance;

    private LoadScreenMap? map;
    private bool isLoaded;

    static LoadScreen() => CleanStart.Register(static () => instance = null);

    public static LoadScreen? Instance
    {
        get
        {
            if (!HasInstance)
                Log.ErrorNoContext(
                    "LoadScreen instance is null. Has the loadscreen scene been offset? "
                    + "Did you start the game in a scene which isn't in the build?");
            return instance.OrNull();
        }
    }

    public static bool HasInstance => instance.Exists();

    /// <summary>Whether the map is visible, so that the next level can be loaded.</summary>
    public static bool IsLoaded => HasInstance && instance!.isLoaded;

    public static void FadeIn(Action callback)
    {
        if (Instance is { map: { } map } screen) map.FadeIn(callback, screen.mapFadeInDuration);
    }

    /// <summary>
    /// Creates the map of the target world, or that of the hub if the hero comes from there or the target world has no map.
    /// </summary>
    public async Task<LoadScreenMap> GetMap(SceneManager.SceneTransition transition)
    {
        var (from, to) = (new SceneInformation(transition.From), new SceneInformation(transition.To));
        var world = from.world != World.Thehub && to.world is { } entered && maps.Exists(map => map.world == entered)
            ? entered : World.Thehub;
        var template = await maps.First(map => map.world == world).reference.LoadMainAsset<SceneObject>()
            ?? throw new InvalidOperationException($"The loading screen has no map for the world {world}.");
        var made = template.Copy();
        made.Transform.SetParent(canvas, keepWorldPlacement: false);
        made.Transform.SiblingIndex = 0;
        var found = made.Get<LoadScreenMap>()!;
        found.Initialize(from, to);
        return found;
    }

    public void DeactivateLoadScreen()
    {
        SceneManager.OnStateChanged -= HandleSceneStateChanged;
        map.OrNull()?.FadeOut(null);
    }

    public void SetActive(bool active) => Object.SetActive(active);

    protected override void OnCreated()
    {
        instance = this;
        SceneManager.OnStateChanged += HandleSceneStateChanged;
        HandleSceneStateChanged(SceneManager.State);
    }

    protected override void OnStart()
    {
        AudioListenerManager.EnsureExistence();
        if (backgroundMusic.Exists()) backgroundMusic.IgnoreListenerPause = true;
        ScreenFadeManager.ScreenFader?.FadeOut(null, instant: true);
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(instance, this)) instance = null;
    }

    private void HandleSceneStateChanged(SceneManager.SceneState state)
    {
        switch (state)
        {
            case SceneManager.SceneState.IntermediateSceneReady:
                ActivateLoadScreen();
                break;
            case SceneManager.SceneState.TargetSceneLoad:
                if (SceneManager.CurrentSceneOperation is { } operation) map.OrNull()?.StartLoadingAnimation(operation);
                break;
            case SceneManager.SceneState.TargetSceneReady:
                map.OrNull()?.WaitFrames(ShowDone);
                break;
            case SceneManager.SceneState.TargetSceneStart:
                SceneManager.OnStateChanged -= HandleSceneStateChanged;
                if (map.Exists()) map.FadeOut(SceneManager.UnloadLoadScene);
                else SceneManager.UnloadLoadScene();
                break;
        }
    }

    // If the map can't be shown, the transition continues without it.
    private async void ActivateLoadScreen()
    {
        try
        {
            map = await GetMap(SceneManager.CurrentSceneTransition!);
            FadeIn(() => isLoaded = true);
        }
        catch (Exception error)
        {
            this.Error("The loading screen can't show a map: {0}", error.Message);
            isLoaded = true;
        }
    }

    private void ShowDone()
    {
        button.OrNull()?.Activate();
        PersistentUIManager.LoadingIndicator?.DoFade(LoadingIndicator.Fade.ToTransparent);
        map!.LoadScreenDone(null);
    }

    [Serializable]
    public struct WorldMap
    {
        public World world;
        public BundleReference reference;
    }
}
