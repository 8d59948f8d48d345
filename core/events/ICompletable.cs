namespace QuenbyCore.Async;

/// <summary>Something that will be complete one day.</summary>
public interface ICompletable
{
    bool IsCompleted { get; }
}
