using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A state as an animator plays it at this moment.</summary>
public readonly struct PlayingState
{
    /// <summary>The hash of the state's name.</summary>
    public int NameHash => throw new NotImplementedException();

    /// <summary>The hash of "Layer.Machine.State".</summary>
    public int PathHash => throw new NotImplementedException();

    /// <summary>1 is once through; grows on with every further pass.</summary>
    public float NormalizedTime => throw new NotImplementedException();

    /// <summary>The state's authored speed.</summary>
    public float Speed => throw new NotImplementedException();

    /// <summary>The names of the clips that the state plays.</summary>
    public IReadOnlyList<string> ClipNames => throw new NotImplementedException();

    /// <summary>Whether the state has this name or this full path.</summary>
    public bool Is(string nameOrPath) => throw new NotImplementedException();
}
