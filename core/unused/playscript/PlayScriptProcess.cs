using System;
using Engine;
using QuenbyCore.PlayScript.Parsing;
using QuenbyCore.Utility.PlayScript;

namespace QuenbyCore.PlayScript;

/// <summary>An expression as a component keeps it: its text, and the objects whose invokable variables it reads.</summary>
[Serializable]
public sealed class PlayScriptProcess
{
    public string code = "";
    public EngineObject?[] invokables = [];

    private string? cachedCode;
    private Environment? environment;
    private AST? ast;

    /// <summary>The compiled expression; compiled anew when the text has changed.</summary>
    public AST AST
    {
        get
        {
            if (ast is null || code != cachedCode) Compile();
            return ast!;
        }
    }

    /// <summary>The names that the expression may use, as its objects have them at the first use.</summary>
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
        // Last: what failed is compiled again, and fails again, until the text changes.
        (ast, cachedCode) = (compiled, code);
    }

    public void AddInvokables(Environment environment)
    {
        foreach (var invokable in invokables)
            if (invokable.Exists()) environment.AddInvokable(invokable);
    }

    public PlayScriptValueType GetEvaluationType() => AST.GetType(Environment);
    public PlayScriptValue Evaluate() => AST.Evaluate(Environment);

    /// <summary>What is wrong with the expression; empty when nothing is.</summary>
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
