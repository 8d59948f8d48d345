namespace QuenbyCore.State;

/// <summary>Something that can write its state and take it back, value by value in the same order.</summary>
public interface IState
{
    void SetState(IReader reader);
    void GetState(IWriter writer);
}
