using Engine;

/// <summary>Starts the animation that is being tested when 1 on the number pad is pressed.</summary>
public sealed class InstantAttack : Component
{
    protected override void OnFrame()
    {
        if (Keyboard.WentDown(Key.Pad1)) Get<Animator>()?.SetBool(NameHash.Of("TestingTrigger"), true);
    }
}
