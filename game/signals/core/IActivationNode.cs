using System.Collections.Generic;

/// <summary>A node of the signal graph: something that sends signals, receives them, or both.</summary>
public interface IActivationNode
{
    /// <summary>Sends the present output once more, after a load.</summary>
    void Propagate();

    /// <summary>The nodes that this one signals.</summary>
    IEnumerable<IActivationNode> Receivers { get; }
}
