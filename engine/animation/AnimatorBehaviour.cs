namespace Engine;

/// <summary>
/// Base class of behaviours that are attached to a state or state machine of a controller. Each animator has its own copy.
/// </summary>
public abstract class AnimatorBehaviour : DataAsset
{
    protected internal virtual void OnStateEnter(Animator animator, in PlayingState state, int layer)
    {
    }

    /// <summary>Called in every update of the animator while the state plays. The last call comes just before the exit callback.</summary>
    protected internal virtual void OnStateUpdate(Animator animator, in PlayingState state, int layer)
    {
    }

    protected internal virtual void OnStateExit(Animator animator, in PlayingState state, int layer)
    {
    }

    /// <summary>Called when the animator enters the state machine, just before the state inside it is entered.</summary>
    protected internal virtual void OnMachineEnter(Animator animator)
    {
    }

    /// <summary>Called when the animator leaves the state machine, just after the state inside it was exited.</summary>
    protected internal virtual void OnMachineExit(Animator animator)
    {
    }

    /// <summary>Called once when the animator is destroyed or gets another controller, but not when its object is deactivated.</summary>
    protected internal virtual void OnDisabled()
    {
    }
}
