/*
 * Checks once, on creation, whether the current scene is in a list, and reports the result to its
 * receivers. After the activation manager has propagated, it also deactivates the listed objects
 * if the scene matched.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

public sealed class DisableForScenes : ErrorLessStateBehaviour, IActivationNode
{
    public List<SceneIdentifier> disableInScenes = [];
    public BehaviourTriggerCollection onSceneMatch = new("On Scene Match");
    public List<SceneObject> onMatchDisable = [];

    private bool isMatch;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;
    public IEnumerable<IActivationNode> Receivers => onSceneMatch.Receivers;
    public Vector3 Position => Transform.Position;

    public void Propagate() => onSceneMatch.Propagate(this, isMatch, 0f);

    /// <summary>
    /// Nothing is saved, because isMatch is determined from the current scene on creation.
    /// </summary>
    public override void GetState(IWriter writer)
    {
    }

    public override void SetState(IReader reader)
    {
    }

    /// <summary>
    /// By default, the component deactivates its own object.
    /// </summary>
    protected override void OnReset() => onMatchDisable = [Object];
    protected override void OnCreated() => isMatch = disableInScenes.Contains(SceneManager.Scene);

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.OnPropagated += HandlePropagated;
        ActivatableManager.RegisterSender(this);
    }

    private void HandlePropagated()
    {
        // Invoked for both results, so receivers also learn that the scene didn't match. Only a
        // match goes on to deactivate objects, and nothing here activates them again.
        onSceneMatch.Invoke(this, isMatch, 0f);
        if (!isMatch) return;
        foreach (var thing in onMatchDisable)
            if (thing.Exists()) thing.SetActive(false);
    }
}
