using System.Collections.Generic;

namespace QuenbyCore.Reference;

/// <summary>A component that tells which assets it uses, so that the tools can enter them into the tables.</summary>
public interface IReferenceContainer
{
    IEnumerable<IReference> References { get; }
}
