using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Leads to another scene, and sees to the save before.</summary>
public sealed class SceneLoaderPingable : PingableStateBehaviour
{
    public SaveMode saveMode;
    public SplashScreenSceneLoad sceneLoad = SplashScreenSceneLoad.GetDefault();
    public BehaviourTriggerCollection onLoad = new("On Load");
    public ScreenFader.Settings fadeSettings = new();
    public bool preloadOnStart;

    private bool wasLoaded;

    public enum SaveMode
    {
        None = 0,

        /// <summary>Saves the level, and waits until that is on the disk.</summary>
        SaveAndWrite = 1,

        /// <summary>Writes what has been saved.</summary>
        FlushToDisk = 2,

        /// <summary>Forgets the game that was played.</summary>
        ClearSave = 3,
    }

    public override bool CanBeInvoked => true;
    public override IEnumerable<IActivationNode> Receivers => onLoad.Receivers;
    public override IIdentifiableStateType StateBehaviourType => onLoad.GetStateType(IIdentifiableStateType.NoSaveState);

    public void LoadScene()
    {
        wasLoaded = true;
        onLoad.Invoke(this, true, 0f);
        switch (saveMode)
        {
            case SaveMode.SaveAndWrite:
                SaveManager.Instance.Save(force: true, FlushAndLeave);
                break;
            case SaveMode.FlushToDisk:
                FlushAndLeave();
                break;
            case SaveMode.ClearSave:
                SaveManager.Instance.ClearMemory();
                SceneManager.QueuedEntryPoint = null;
                Leave();
                break;
            default:
                Leave();
                break;
        }
    }

    /// <summary>Starts to read what the next scene needs, so that it opens quickly.</summary>
    public void PreloadSceneData()
    {
        try
        {
            switch (sceneLoad.mode)
            {
                case SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint:
                    SceneManager.GetSceneMapping(sceneLoad.entryPoint).LoadAssetsAsync();
                    break;
                case SplashScreenSceneLoad.SplashScreenSceneLoadMode.Scene:
                    // Any way in leads to the same files.
                    SceneManager.GetSceneMapping((SceneEntryPoint)((int)sceneLoad.scene << 16)).LoadAssetsAsync();
                    break;
            }
        }
        catch (ArgumentOutOfRangeException error)
        {
            this.Error("There is nothing to read for its scene: {0}", error.Message);
        }
    }

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType == PingParameterType.None) base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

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

    protected override void OnFrame() => sceneLoad.Update();

    private void FlushAndLeave()
    {
        SaveManager.OnDiskWrite += HandleDiskWrite;
        if (SaveManager.Instance.ForceFlushToDisk()) return;
        SaveManager.OnDiskWrite -= HandleDiskWrite;
        Leave();
    }

    private void HandleDiskWrite(WriteState state)
    {
        // A full disk is no reason to hold the player.
        if (state is not (WriteState.WriteComplete or WriteState.WriteStopped)) return;
        SaveManager.OnDiskWrite -= HandleDiskWrite;
        Leave();
    }

    private void Leave() => ScreenCover.Close(fadeSettings, sceneLoad.Load);
}
