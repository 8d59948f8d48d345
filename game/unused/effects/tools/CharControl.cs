using Engine;

/// <summary>Controls an animator with the arrow keys. Shift makes the figure run.</summary>
public sealed class CharControl : Component
{
    private static readonly int Input = NameHash.Of("Input"), Speed = NameHash.Of("Speed"), Direction = NameHash.Of("Direction");

    /// <summary>Whether the animator has a parameter that reports if any key is pressed.</summary>
    public bool hasInputBool;

    private Animator? anim;

    protected override void OnStart() => anim = Get<Animator>();

    protected override void OnPhysicsStep()
    {
        if (!anim.Exists()) return;
        var pace = Keyboard.IsHeld(Key.LeftShift) ? 2f : 1f;
        float across = InputAxes.Get("Horizontal") * pace, ahead = InputAxes.Get("Vertical") * pace;
        if (hasInputBool) anim.SetBool(Input, across != 0f || ahead != 0f);
        anim.SetFloat(Speed, ahead);
        anim.SetFloat(Direction, across);
    }
}
