/*
 * Registers a component for saving when it starts: the inherited OnStart calls StartSetup, which
 * records whether it was enabled, and then Register, which leaves out components that
 * IgnoreIdentifier excludes.
 */
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Identifiable;

/// <summary>A component whose state is saved with its scene.</summary>
public abstract class StateBehaviour : IdentifiableBehaviour, IIdentifiableState
{
    public bool WasEnabledAtStart { get; set; }

    public virtual IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Normal;

    /// <summary>
    /// Only the getter is overridden. The inherited setter still stores a value, but
    /// NoSaveStateAndNoIdentifier hides it behind Ignore.
    /// </summary>
    public override short Identifier =>
        StateBehaviourType == IIdentifiableStateType.NoSaveStateAndNoIdentifier ? (short)Identifiable.Identifier.Ignore : base.Identifier;

    public Transform CachedTransform => Transform;
    public SceneObject CachedSceneObject => Object;

    protected override void StartSetup() => WasEnabledAtStart = IsActiveAndEnabled;

    protected override void Register()
    {
        if (!this.IgnoreIdentifier()) IdentifiableManager.Add(this);
    }

    public abstract void SetState(IReader reader);

    public abstract void GetState(IWriter writer);
}
