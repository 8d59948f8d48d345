using Engine;

/// <summary>Base class of components that make a tween's value visible, audible or tangible. The value is saved with the tween.</summary>
public abstract class Interpolatee : Component, ITInterpolatee
{
    public float t;

    /// <summary>The tween's value. Usually 0 to 1; some easing curves overshoot.</summary>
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
