/*
 * Stores parameter types in an array that is used without copying, so changes through the indexer
 * also reach the caller's array.
 */
namespace QuenbyCore.PlayScript;

public sealed class PlayScriptParameterTypeList(PlayScriptValueType[]? parameterTypes) : PlayScriptParameterList
{
    public PlayScriptParameterTypeList(int count) : this(new PlayScriptValueType[count])
    {
    }

    public PlayScriptValueType[]? ParameterTypes { get; } = parameterTypes;
    public override int Count => ParameterTypes?.Length ?? 0;

    /// <summary>
    /// Needs a non-null array; Count is 0 without one.
    /// </summary>
    public PlayScriptValueType this[int index]
    {
        get => ParameterTypes![index];
        set => ParameterTypes![index] = value;
    }

    public override PlayScriptValueType GetType(int index) => this[index];
}
