namespace Engine;

/// <summary>Is shown the items of a <see cref="BoxTree"/> that may lie in the way.</summary>
internal interface IBoxVisitor
{
    /// <summary>Looks at an item and answers how far the way still matters; less than 0 ends the search.</summary>
    float Visit(int item, float limit);
}
