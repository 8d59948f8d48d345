using Engine;

/// <summary>Turns the value of a tween into something to see, hear or feel. The tween saves it.</summary>
public abstract class Interpolatee : Component, ITInterpolatee
{
    public float t;

    /// <summary>Mostly 0 to 1; some easings swing beyond.</summary>
    public float T
    {
        get => t;
        set
        {
            t = value;
            Apply(value);
        }
    }

    protected abstract void Apply(float value);
}
