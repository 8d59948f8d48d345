namespace QuenbyCore.Versioning.Git;

/// <summary>The two commits that another one joins.</summary>
public readonly record struct GitMerge(string HashA, string HashB)
{
    public override string ToString() => $"{HashA} {HashB}";
}
