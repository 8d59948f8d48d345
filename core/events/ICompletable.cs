namespace QuenbyCore.Async;

/// <summary>An operation that can be polled for completion.</summary>
public interface ICompletable
{
    bool IsCompleted { get; }
}
