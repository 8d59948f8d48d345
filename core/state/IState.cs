namespace QuenbyCore.State;

/// <summary>An object that can save and restore its state. Both methods must process the values in the same order.</summary>
public interface IState
{
    void SetState(IReader reader);
    void GetState(IWriter writer);
}
