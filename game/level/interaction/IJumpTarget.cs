/// <summary>Hears of jumps that end here.</summary>
public interface IJumpTarget
{
    /// <summary>One toward it begins.</summary>
    void ResetJump();

    /// <summary>He has landed.</summary>
    void OnPointReachedCallback();
}
