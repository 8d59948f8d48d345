namespace Engine;

/// <summary>Receives the items of a <see cref="BoxTree"/> that a search may hit.</summary>
internal interface IBoxVisitor
{
    /// <summary>Checks an item and returns the distance up to which the search continues; negative to end it.</summary>
    float Visit(int item, float limit);
}
