using QuenbyCore.Utility;

/// <summary>Lets a tween fade a control on the touch screen.</summary>
public sealed class TouchControlInterpolatee : Interpolatee
{
    private ITouchControlNonAlloc? control;

    protected override void Apply(float value)
    {
        control ??= Get<ITouchControlNonAlloc>();
        if (control is null) return;
        for (var i = 0; i < control.TouchSprites.Count; i++)
            control.TouchSprites[i].IdleColor = control.TouchSprites[i].IdleColor.ReplaceA(value);
    }
}
