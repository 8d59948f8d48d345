/*
 * Turns the parameter's name into a hash on creation, for derived classes to use, and logs an
 * error at start if the animator lacks it. Overrides of OnCreated must call the base method, or
 * the hash stays 0.
 */
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Changes a parameter of an animator, which saves the value itself.</summary>
public abstract class AnimatorParameterPingable : StatelessPingable
{
    public ControlledAnimator? controlledAnimator;

    public string parameter = "";

    protected int parameterHash;

    protected override void OnCreated()
    {
        base.OnCreated();
        parameterHash = NameHash.Of(parameter);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (controlledAnimator.Exists() && !controlledAnimator.HasParameter(parameterHash))
            this.Error("{0} does not contain parameter {1}", controlledAnimator.Name, parameter);
    }
}
