using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends a signal once per visit to the level, when it has been loaded and the game isn't paused.</summary>
public sealed class LevelStartRelay : ErrorLessStateBehaviour, IActivationNode
{
    /// <summary>The entry points at which the hero must have entered the level for the signal. An empty list allows all.</summary>
    public SceneEntryPoint[] entryPoints = [];

    public BehaviourTriggerCollection onStart = new("On Start");

    private bool wasTriggered;

    public IEnumerable<IActivationNode> Receivers => onStart.Receivers;
    public Vector3 Position => Transform.Position;

    protected override void OnStart()
    {
        base.OnStart();
        SceneManager.OnExitLevel += HandleExitLevel;
        SaveManager.OnPostLoad += PostLoadHandler;
        ActivatableManager.RegisterSender(this);
    }

    public bool ShouldTrigger(SceneEntryPoint target) => entryPoints.Length == 0 || Array.IndexOf(entryPoints, target) >= 0;

    public void Propagate() => onStart.Propagate(this, wasTriggered, 0f);

    public override void SetState(IReader reader) => wasTriggered = new BooleanReader(reader).Read();

    public override void GetState(IWriter writer)
    {
        using var flags = new BooleanWriter(writer);
        flags.Write(wasTriggered);
    }

    private void HandleExitLevel() => wasTriggered = false;

    private void PostLoadHandler()
    {
        if (wasTriggered) return;
        if (TimeManager.IsPaused) TimeManager.PauseStateChanged += PausedChangedHandler;
        else Trigger();
    }

    private void PausedChangedHandler(bool paused)
    {
        if (paused) return;
        Trigger();
        TimeManager.PauseStateChanged -= PausedChangedHandler;
    }

    private void Trigger()
    {
        if (wasTriggered || !ShouldTrigger(SceneManager.EntryPoint)) return;
        wasTriggered = true;
        onStart.Invoke(this, true, 0f);
    }
}
