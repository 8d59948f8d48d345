/*
 * Stores the argument values of a call and takes each type from its value, so overload selection
 * can compare the list with a member's parameter types directly.
 */
namespace QuenbyCore.PlayScript;

public sealed class PlayScriptParameterValueList(PlayScriptValue[]? parameterValues = null) : PlayScriptParameterList
{
    public PlayScriptParameterValueList(int count) : this(new PlayScriptValue[count])
    {
    }

    public PlayScriptValue[]? ParameterValues { get; } = parameterValues;
    public override int Count => ParameterValues?.Length ?? 0;

    public PlayScriptValue this[int index]
    {
        get => ParameterValues![index];
        set => ParameterValues![index] = value;
    }

    public override PlayScriptValueType GetType(int index) => this[index].Type;
}
