using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A list of method calls that is configured in a scene and runs in order, for example when a button is clicked.</summary>
[Serializable]
public sealed class WiredCalls
{
    public List<WiredCall> calls = [];

    /// <summary>Adds a call. The argument can be null, a bool, an integer, an enum, a float, a string or an engine object.</summary>
    public WiredCalls Add(EngineObject target, string operation, object? argument = null)
    {
        var call = new WiredCall { target = target, operation = operation };
        switch (argument)
        {
            case null:
                break;
            case bool truth:
                (call.argument, call.truth) = (WiredArgument.Truth, truth);
                break;
            case int integer:
                (call.argument, call.integer) = (WiredArgument.Integer, integer);
                break;
            case Enum value:
                (call.argument, call.integer) = (WiredArgument.Integer,
                    Convert.ToInt32(value, System.Globalization.CultureInfo.InvariantCulture));
                break;
            case float number:
                (call.argument, call.number) = (WiredArgument.Number, number);
                break;
            case string text:
                (call.argument, call.text) = (WiredArgument.Text, text);
                break;
            case EngineObject reference:
                (call.argument, call.reference) = (WiredArgument.Reference, reference);
                break;
            default:
                throw new ArgumentException(
                    $"A call that is stored in a scene can't have an argument of type {argument.GetType()}. "
                    + "Use a bool, int, enum, float, string or engine object.", nameof(argument));
        }

        calls.Add(call);
        return this;
    }

    /// <summary>Makes the calls in order. Destroyed targets are skipped, and exceptions are logged.</summary>
    public void Invoke()
    {
        // A loop by index, because a call can change the list.
        for (var i = 0; i < calls.Count; i++)
        {
            try
            {
                calls[i].Invoke();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, calls[i].target);
            }
        }
    }
}
