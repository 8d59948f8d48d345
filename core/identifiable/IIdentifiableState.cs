using QuenbyCore.State;

namespace QuenbyCore.Identifiable;

/// <summary>An identifiable object with a state that can be saved.</summary>
public interface IIdentifiableState : IIdentifiable, IState
{
    IIdentifiableStateType StateBehaviourType { get; }
}
