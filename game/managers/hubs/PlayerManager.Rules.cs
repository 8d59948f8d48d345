using State = PlayerState;

/// <summary>Determines what the hero can do in his current states.</summary>
public sealed partial class PlayerManager
{
    /// <summary>States in which something other than the player moves the hero.</summary>
    private const State Led = State.AutoWalking | State.BezierWalking;

    public static bool CanUseControls => DoesNone(Led | State.Dying | State.Waiting);
    public static bool CanMove => !TimeManager.IsPaused && DoesNone(State.Dying | State.Jumping | State.Interacting | State.Sliding);
    public static bool CanWalk => CanUseControls && CanMove && DoesNone(State.KnockedBack) && !IsInventoryOpen;
    public static bool CanTurn => CanWalk && DoesNone(State.Dodging);
    public static bool CanJump => DoesNone(State.Dying | State.Jumping | State.Carrying | State.Attacking);
    public static bool CanCough => DoesNone(State.Waiting);
    public static bool CanAutoWalk => DoesNone(State.Dying | State.Jumping | State.Sliding | State.Waiting);

    public static bool CanDodge => CanAttackOrDodge && DoesNone(State.Interacting | State.Dodging);
    public static bool CanAttack => CanAttackOrDodge && Sword?.Visible == true;

    public static bool CanBeKnockedBack =>
        DoesNone(Led | State.Dying | State.Interacting | State.KnockedBack | State.Waiting | State.Jumping | State.Sliding);

    public static bool CanBeAttacked => Fight?.attackable == true;
    public static bool CanDie => PlayerExists;
    public static bool CanWait => DoesNone(State.Sliding);

    /// <summary>Whether the hero could use an object after his current walk, attack or dodge.</summary>
    public static bool CanInteractWhenDone => !IsInventoryOpen
        && DoesNone(State.Jumping | State.Carrying | State.KnockedBack | State.Waiting | State.Interacting | State.Sliding);

    public static bool CanInteract => CanInteractWhenDone && !IsOrdered && DoesNone(Led | State.Attacking | State.Dodging);

    public static bool CanSlide => !IsInventoryOpen
        && DoesNone(Led | State.Jumping | State.Carrying | State.Attacking | State.Waiting | State.Interacting | State.Sliding);

    public static bool CanOpenInventory => !IsOrdered && DoesNone(Led | State.Jumping | State.Carrying | State.Attacking | State.Waiting
        | State.Interacting | State.Sliding | State.Dodging | State.Dying);

    public static bool CanBePushed => DoesNone(Led | State.Interacting | State.Jumping | State.Carrying | State.Sliding | State.Dying);

    private static bool CanAttackOrDodge => !IsInventoryOpen && !IsOrdered
        && DoesNone(Led | State.Dying | State.Jumping | State.Carrying | State.KnockedBack | State.Waiting | State.Sliding);

    /// <summary>Whether the level has requested an action that the hero hasn't started yet.</summary>
    private static bool IsOrdered => Orders?.IsWaiting == true;

    private static bool DoesNone(PlayerState states) => PlayerExists && (Instance.state & states) == 0;
}
