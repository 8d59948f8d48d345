using QuenbyCore.State;

namespace QuenbyCore.Identifiable;

/// <summary>An identifiable thing with a state of its own.</summary>
public interface IIdentifiableState : IIdentifiable, IState
{
    IIdentifiableStateType StateBehaviourType { get; }
}
