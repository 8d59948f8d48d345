using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using LoadMode = SplashScreenSceneLoad.SplashScreenSceneLoadMode;

/// <summary>Opens another scene, after saving or clearing the game.</summary>
public sealed class SceneLoaderPingable : PingableStateBehaviour
{
    /// <summary>Maximum real seconds to wait for the disk. A slower write continues later, because the game's state is in memory.</summary>
    private const float LongestWait = 5f;

    public SaveMode saveMode;
    public SplashScreenSceneLoad sceneLoad = SplashScreenSceneLoad.GetDefault();
    public BehaviourTriggerCollection onLoad = new("On Load");
    public ScreenFader.Settings fadeSettings = new();
    public bool preloadOnStart;

    private bool wasLoaded;
    private Action? next;
    private Func<bool>? mustWait;
    private double waitsUntil;

    public enum SaveMode
    {
        None = 0,

        /// <summary>Saves the level and waits until the save is on disk.</summary>
        SaveAndWrite = 1,

        /// <summary>Leaves without saving the level, but writes its latest snapshot to disk.</summary>
        FlushToDisk = 2,

        ClearSave = 3,
    }

    public override bool CanBeInvoked => true;
    public override IEnumerable<IActivationNode> Receivers => onLoad.Receivers;
    public override IIdentifiableStateType StateBehaviourType => onLoad.GetStateType(IIdentifiableStateType.NoSaveState);

    private Way Way => saveMode == SaveMode.ClearSave ? Way.NewGame
        : sceneLoad.mode == LoadMode.RestartScene ? Way.Restart
        : sceneLoad.mode == LoadMode.Scene && sceneLoad.scene == SceneIdentifier.MainMenu ? Way.MainMenu
        : Way.Door;

    /// <summary>Ignored while another transition is running.</summary>
    public void LoadScene()
    {
        if (!SceneManager.TryBegin(Way)) return;
        wasLoaded = true;
        onLoad.Invoke(this, true, 0f);
        switch (saveMode)
        {
            case SaveMode.SaveAndWrite:
                SaveManager.Instance.Save(force: true, FlushAndLeave);
                break;
            case SaveMode.FlushToDisk:
                // Otherwise, the transition itself would save the level.
                SaveManager.Instance.ForbidSaving();
                FlushAndLeave();
                break;
            case SaveMode.ClearSave:
                // A running write of the old game must end before the new one starts. Otherwise their data could get mixed up.
                ScreenCover.Close(fadeSettings, () => Wait(static () => !SaveManager.IsDiskReady, ClearAndLoad));
                break;
            default:
                Leave();
                break;
        }
    }

    /// <summary>Starts to load the assets of the next scene, so that it opens faster.</summary>
    public void PreloadSceneData()
    {
        if (sceneLoad.mode is LoadMode.ExitGame or LoadMode.RestartScene) return;
        var scene = sceneLoad.mode == LoadMode.EntryPoint
            ? SceneManager.GetSceneMapping(sceneLoad.entryPoint) : SceneManager.GetSceneMapping(sceneLoad.scene);
        scene.LoadAssetsAsync();
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => LoadScene();
    public override void Propagate() => onLoad.Propagate(this, wasLoaded, 0f);
    public override void GetState(IWriter writer) => writer.Write(wasLoaded);
    public override void SetState(IReader reader) => wasLoaded = reader.ReadBoolean();

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        if (preloadOnStart) PreloadSceneData();
    }

    protected override void OnFrame()
    {
        sceneLoad.Update();
        if (next is not { } step || (mustWait!() && Time.SinceStartPrecise < waitsUntil)) return;
        next = null;
        step();
    }

    private void FlushAndLeave() => Wait(static () => SaveManager.Instance.ForceFlushToDisk(), Leave);

    /// <summary>
    /// Performs an action as soon as the condition is false. After the maximum time, the action is performed anyway, because the disk may
    /// have a problem.
    /// </summary>
    private void Wait(Func<bool> hindrance, Action then) =>
        (mustWait, next, waitsUntil) = (hindrance, then, Time.SinceStartPrecise + LongestWait);

    private void ClearAndLoad()
    {
        SaveManager.Instance.ClearMemory();
        sceneLoad.Load();
    }

    private void Leave() => ScreenCover.Close(fadeSettings, sceneLoad.Load);
}
