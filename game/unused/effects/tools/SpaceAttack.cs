using Engine;

/// <summary>Makes a figure attack (L key) and dodge (0 on the number pad). Any movement ends the attack.</summary>
public sealed class SpaceAttack : Component
{
    private static readonly int Attack = NameHash.Of("AttackTrigger"), Dodge = NameHash.Of("Dodge"), Exit = NameHash.Of("ExitAttack");

    private Animator? animator;

    protected override void OnStart() => animator = Get<Animator>();

    protected override void OnFrame()
    {
        if (!animator.Exists()) return;
        if (Keyboard.WentDown(Key.L)) animator.SetBool(Attack, true);
        if (Keyboard.WentDown(Key.Pad0)) animator.SetBool(Dodge, true);
        animator.SetBool(Exit, InputAxes.Get("Horizontal") != 0f || InputAxes.Get("Vertical") != 0f);
    }
}
