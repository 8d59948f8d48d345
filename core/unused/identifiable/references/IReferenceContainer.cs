using System.Collections.Generic;

namespace QuenbyCore.Reference;

/// <summary>A component that lists the assets it uses, so that tools can add them to the reference tables.</summary>
public interface IReferenceContainer
{
    IEnumerable<IReference> References { get; }
}
