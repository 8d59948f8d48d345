/// <summary>Base class of tween targets that can apply their initial value before a tween runs.</summary>
public abstract class SetAtStartInterpolatee : Interpolatee
{
    public bool setAtStart;

    protected override void OnStart()
    {
        if (setAtStart) Apply(t);
    }
}
