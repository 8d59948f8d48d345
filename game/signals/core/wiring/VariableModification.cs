/// <summary>What a ping does to a counter. Saves hold the numbers.</summary>
public enum VariableModification
{
    Increment = 0,
    Decrement = 1,
}
