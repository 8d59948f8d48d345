namespace QuenbyCore.Versioning.Git;

/// <summary>The two parents of a merge commit.</summary>
public readonly record struct GitMerge(string HashA, string HashB)
{
    public override string ToString() => $"{HashA} {HashB}";
}
