namespace Engine;

/// <summary>A piece of behaviour on a state or machine of a controller. Each animator has its own copy.</summary>
public abstract class AnimatorBehaviour : DataAsset
{
    protected internal virtual void OnStateEnter(Animator animator, in PlayingState state, int layer)
    {
    }

    /// <summary>In every evaluation while the state plays; the last one comes before its exit.</summary>
    protected internal virtual void OnStateUpdate(Animator animator, in PlayingState state, int layer)
    {
    }

    protected internal virtual void OnStateExit(Animator animator, in PlayingState state, int layer)
    {
    }

    /// <summary>Just before the first state inside the machine is entered.</summary>
    protected internal virtual void OnMachineEnter(Animator animator)
    {
    }

    /// <summary>Just after the last state inside the machine was left.</summary>
    protected internal virtual void OnMachineExit(Animator animator)
    {
    }

    /// <summary>Once, when the animator is destroyed; not when its object is switched off.</summary>
    protected internal virtual void OnDisabled()
    {
    }
}
