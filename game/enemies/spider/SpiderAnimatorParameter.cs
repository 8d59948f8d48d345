/// <summary>The names must be the same as in the animators of all spiders.</summary>
public enum SpiderAnimatorParameter
{
    MoveForward = 0,
    MoveRight = 1,
    MoveFactor = 2,
    Alive = 3,
    SmallJump = 4,
    Land = 5,
    AttackJump = 6,
    WebAttack = 7,
    Knockback = 8,
    DanceMove = 9,
    Recover = 10,
    SmallJumpSpeedMultiplier = 11,
    Spawn = 12,
    Dodge = 13,
    Weak = 14,
    Escape = 15,
    WebAttackDone = 16,
}
