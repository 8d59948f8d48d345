public enum VariableModification
{
    Increment = 0,
    Decrement = 1,
}
