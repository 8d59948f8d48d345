namespace Engine;

/// <summary>Receives the items of a <see cref="BoxTree"/> that a search may hit.</summary>
internal interface IBoxVisitor
{
    /// <summary>Checks an item and returns the distance up to which the search continues. A negative value ends the search.</summary>
    float Visit(int item, float limit);
}
