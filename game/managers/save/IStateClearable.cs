/// <summary>An object whose state is cleared when a new game starts.</summary>
public interface IStateClearable
{
    void ClearState();
}
