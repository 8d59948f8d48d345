/// <summary>Something that a new game makes forget what it knows.</summary>
public interface IStateClearable
{
    void ClearState();
}
