using System;
using Engine;
using QuenbyCore.PlayScript.Parsing;
using QuenbyCore.Utility.PlayScript;

namespace QuenbyCore.PlayScript;

/// <summary>An expression as a field of a component, with the objects whose invokable variables it can read.</summary>
[Serializable]
public sealed class PlayScriptProcess
{
    public string code = "";
    public EngineObject?[] invokables = [];

    private string? cachedCode;
    private Environment? environment;
    private AST? ast;

    /// <summary>Compiled again after the text has changed.</summary>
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
        // Set last, so that a text with errors is compiled and reported again until it changes.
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
