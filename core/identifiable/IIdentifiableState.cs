/*
 * Combines identifier and state with a rule for registration and saving.
 */
using QuenbyCore.State;

namespace QuenbyCore.Identifiable;

public interface IIdentifiableState : IIdentifiable, IState
{
    IIdentifiableStateType StateBehaviourType { get; }
}
