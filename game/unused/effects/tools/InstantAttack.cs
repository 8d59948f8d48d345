using Engine;

/// <summary>Starts the animation under test by a key of the number pad.</summary>
public sealed class InstantAttack : Component
{
    protected override void OnFrame()
    {
        if (Keyboard.WentDown(Key.Pad1)) Get<Animator>()?.SetBool(NameHash.Of("TestingTrigger"), true);
    }
}
