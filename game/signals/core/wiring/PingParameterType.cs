/// <summary>The type of a ping's value. Saves store the numeric values.</summary>
public enum PingParameterType
{
    None = 0,
    Bool = 1,
    PlayDirection = 2,
    Int = 3,
    Reset = 4,
    PlayControls = 5,
    Float = 6,
    VariableModification = 7,
    BoolExtra1 = 8,
    BoolExtra2 = 9,
}
