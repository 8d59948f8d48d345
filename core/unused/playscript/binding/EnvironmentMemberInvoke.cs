using System.Text;
using QuenbyCore.PlayScript;

namespace QuenbyCore.Utility.PlayScript;

/// <summary>An invokable variable under a name that is valid in expressions.</summary>
public abstract class EnvironmentMemberInvoke<T>(InvokePropertyTarget<T> target)
    : EnvironmentMember(ToValidIdentifier(target.invokable), ORIGIN, null)
{
    public const string ORIGIN = "Invokable Target";

    public InvokePropertyTarget<T> Target { get; } = target;
    public override string? Description => InvokableAttribute.GetInvokable(Target.target!.GetType(), Target.invokable).Description;
    public override PlayScriptValueType ReturnType => PlayScriptValueTypeUtility.GetAssignerType(typeof(T));
    public override PlayScriptParameterList? Parameters => null;

    /// <summary>Converts a display name to a valid name: "Field of View" becomes "Field_of_View". Invalid characters are removed.</summary>
    public static string ToValidIdentifier(string name)
    {
        var identifier = new StringBuilder();
        foreach (var character in name)
        {
            if (character == ' ') identifier.Append('_');
            else if (Tokenizer.IsDigitCharacter(character)) identifier.Append(identifier.Length == 0 ? "_" : "").Append(character);
            else if (Tokenizer.IsLetterCharacter(character)) identifier.Append(character);
        }

        return identifier.Length == 0 ? "_" : identifier.ToString();
    }
}
