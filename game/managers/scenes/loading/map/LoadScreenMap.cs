using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Utility;

/// <summary>
/// The map of a world. The route to the next level grows with the loading progress; then a marker moves along it. Runs in real time.
/// </summary>
public partial class LoadScreenMap : Component
{
    /// <summary>
    /// Number of frames to wait after the next level has been loaded. Its first frames take long, so the player isn't asked to continue
    /// during them.
    /// </summary>
    private const int DELAY_FRAMES_AFTER_DONE = 8;

    /// <summary>Fraction of each route that must be visible before the next level can open.</summary>
    private const float GrownEnough = 0.8f;

    public CanvasGroup map = null!;
    public LoadScreenPlayerIndicator? playerIndicator;
    public List<Transition> mapTransitions = [];

    private protected readonly List<Transition> transitionList = [];
    private SceneLoadOperation? operation;
    private Action? callback;
    private float fadeT;
    private float fadeTargetT;
    private float fadeSpeed;
    private int waitFrames = DELAY_FRAMES_AFTER_DONE;
    private bool pathCompleteCallbackInvoked;

    public enum MapState
    {
        InActive = 0,
        FadingIn = 1,
        LoadingAsync = 2,
        WaitingFrames = 3,
        WaitingForUserInput = 4,
        FadingOut = 5,
    }

    public MapState State { get; set; }

    public IReadOnlyList<Transition> Routes => transitionList;

    /// <summary>Selects the route between the given points.</summary>
    public virtual void Initialize(SceneInformation origin, SceneInformation destination)
    {
        var route = GetTransition(origin, destination);
        route.SetUp(playerIndicator, hidePath: false);
        transitionList.Add(route);
    }

    public void FadeIn(Action? callback, float duration)
    {
        this.callback = callback;
        (fadeSpeed, fadeT, fadeTargetT) = (1f / Math.Max(duration, 0.001f), 0f, 1f);
        State = MapState.FadingIn;
    }

    public void StartLoadingAnimation(SceneLoadOperation operation)
    {
        this.operation = operation;
        callback = null;
        State = MapState.LoadingAsync;
    }

    public void WaitFrames(Action? callback)
    {
        this.callback = callback;
        State = MapState.WaitingFrames;
    }

    public void LoadScreenDone(Action? callback)
    {
        this.callback = callback;
        State = MapState.WaitingForUserInput;
    }

    public void FadeOut(Action? callback)
    {
        fadeTargetT = 0f;
        if (LoadScreen.HasInstance) LoadScreen.Instance!.backgroundMusicInterpolator.OrNull()?.SetTarget(0f);
        this.callback = callback;
        State = MapState.FadingOut;
    }

    protected override void OnCreated() => map.Alpha = 0f;

    protected override void OnFrame()
    {
        switch (State)
        {
            case MapState.FadingIn:
                Fade();
                break;
            case MapState.LoadingAsync:
                GrowPaths();
                break;
            case MapState.WaitingFrames when --waitFrames <= 0:
                End();
                break;
            case MapState.WaitingForUserInput:
                GrowPaths();
                Walk();
                break;
            case MapState.FadingOut:
                GrowPaths();
                Walk();
                Fade();
                break;
        }
    }

    /// <summary>Returns the first route that contains both entry points, or else both scenes, or else both worlds.</summary>
    private protected static Transition? BestMatch(List<Transition> collection, SceneInformation a, SceneInformation b) =>
        collection.Find(route => route.Contains(a.entryPoint) && route.Contains(b.entryPoint))
        ?? collection.Find(route => route.Contains(a.scene) && route.Contains(b.scene))
        ?? collection.Find(route => route.Contains(a.world) && route.Contains(b.world));

    private protected static Transition? BestMatch(List<Transition> collection, SceneInformation b) =>
        collection.Find(route => route.Contains(b.entryPoint)) ?? collection.Find(route => route.Contains(b.scene))
            ?? collection.Find(route => route.Contains(b.world));

    private protected static Transition FindFirst(List<Transition> collection)
    {
        Log.DebugNoContext("Absolutely no transitions were possible for playerneedle");
        return collection[0];
    }

    private Transition GetTransition(SceneInformation a, SceneInformation b)
    {
        if (BestMatch(mapTransitions, a, b) is { } best && !a.SameScene(b))
        {
            best.freezeEverything = false;
            best.SetDirection(a, b);
            return best;
        }

        // The map has no route for this transition if the hero restarts a level or comes from outside the map. The marker is then already
        // at the destination.
        var there = BestMatch(mapTransitions, b) ?? FindFirst(mapTransitions);
        there.freezeEverything = true;
        there.SetDirection(default, b);
        return there;
    }

    private void Fade()
    {
        fadeT = MathUtility.MoveTowards(fadeT, fadeTargetT, fadeSpeed, Time.UnscaledDelta);
        map.Alpha = fadeT;
        foreach (var route in transitionList) route.SetIndicatorAlpha(fadeT);
        if (fadeT == fadeTargetT) End();
    }

    private void GrowPaths()
    {
        if (operation is null || !LoadScreen.HasInstance) return;
        var grown = LoadScreen.Instance!.bezierAppearInterpolation.Get(operation.SceneProgress);
        var ready = 0;
        foreach (var route in transitionList)
        {
            if (!pathCompleteCallbackInvoked && (!route.path.Exists() || route.path.T >= GrownEnough) && ++ready == transitionList.Count)
            {
                End();
                operation.AllowSceneActivation = true;
                pathCompleteCallbackInvoked = true;
            }

            if (route.path.Exists()) route.path.T = grown;
        }
    }

    private void Walk()
    {
        foreach (var route in transitionList) route.AdvanceT();
    }

    private void End()
    {
        State = MapState.InActive;
        var ended = callback;
        callback = null;
        ended?.Invoke();
    }
}
