namespace QuenbyCore.Versioning.Git;

/// <summary>The author of a commit.</summary>
public readonly record struct GitAuthor(string Name, string Email)
{
    public override string ToString() => $"{Name} <{Email}>";
}
