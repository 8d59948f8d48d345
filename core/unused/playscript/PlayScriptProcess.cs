using System;
using Engine;
using QuenbyCore.PlayScript.Parsing;
using QuenbyCore.Utility.PlayScript;

namespace QuenbyCore.PlayScript;

/// <summary>
/// An expression that is stored in a component's field, together with the objects whose invokable variables the expression can read.
/// </summary>
[Serializable]
public sealed class PlayScriptProcess
{
    public string code = "";
    public EngineObject?[] invokables = [];

    private string? cachedCode;
    private Environment? environment;
    private AST? ast;

    /// <summary>The syntax tree of the text. If the text has changed, it is compiled again when this property is read.</summary>
    public AST AST
    {
        get
        {
            if (ast is null || code != cachedCode) Compile();
            return ast!;
        }
    }

    /// <summary>The names that the expression can use, collected from its objects on first use.</summary>
    public Environment Environment
    {
        get
        {
            if (environment is not null) return environment;
            environment = new Environment();
            AddInvokables(environment);
            return environment;
        }
    }

    public void Compile()
    {
        var compiled = AST.Parse(Tokenizer.GetTokens(code));
        compiled.Reduce();
        // Only reached if the text has no errors. A text with errors is therefore compiled again, and its errors reported again, until it
        // changes.
        (ast, cachedCode) = (compiled, code);
    }

    public void AddInvokables(Environment environment)
    {
        foreach (var invokable in invokables)
            if (invokable.Exists()) environment.AddInvokable(invokable);
    }

    public PlayScriptValueType GetEvaluationType() => AST.GetType(Environment);
    public PlayScriptValue Evaluate() => AST.Evaluate(Environment);

    /// <summary>Returns the error message of the expression, or an empty text if it is valid.</summary>
    public string GetError()
    {
        try
        {
            Compile();
            GetEvaluationType();
            return "";
        }
        catch (Exception error)
        {
            return error.Message;
        }
    }
}
