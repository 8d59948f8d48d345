/// <summary>One that can show its authored value before any tween runs.</summary>
public abstract class SetAtStartInterpolatee : Interpolatee
{
    public bool setAtStart;

    protected override void OnStart()
    {
        if (setAtStart) Apply(t);
    }
}
