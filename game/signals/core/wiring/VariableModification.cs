/// <summary>How a ping changes a counter. Saves store the numeric values.</summary>
public enum VariableModification
{
    Increment = 0,
    Decrement = 1,
}
