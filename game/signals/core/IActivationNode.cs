using System.Collections.Generic;

/// <summary>A node of the signal graph, which sends signals, receives them, or both.</summary>
public interface IActivationNode
{
    /// <summary>Sends the node's current output again after a save has been loaded.</summary>
    void Propagate();

    /// <summary>The nodes to which this node sends signals.</summary>
    IEnumerable<IActivationNode> Receivers { get; }
}
