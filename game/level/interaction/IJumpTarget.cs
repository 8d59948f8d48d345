/// <summary>Object that is notified of jumps to its position.</summary>
public interface IJumpTarget
{
    /// <summary>Called when a jump to this target begins.</summary>
    void ResetJump();

    /// <summary>Called when the hero has landed on this target.</summary>
    void OnPointReachedCallback();
}
