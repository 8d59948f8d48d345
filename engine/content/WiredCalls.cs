using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>What a scene wants to happen at a click or another occasion, in order.</summary>
[Serializable]
public sealed class WiredCalls
{
    public List<WiredCall> calls = [];

    /// <summary>Adds a call; the argument may be absent, a truth value, an integer, an enumeration, a float, a text or an engine object.</summary>
    public WiredCalls Add(EngineObject target, string operation, object? argument = null) => throw new NotImplementedException();

    /// <summary>Runs the calls in order. Absent targets are skipped; an error is logged and the next call runs.</summary>
    public void Invoke() => throw new NotImplementedException();
}
