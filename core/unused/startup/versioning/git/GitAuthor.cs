namespace QuenbyCore.Versioning.Git;

/// <summary>Who made a commit.</summary>
public readonly record struct GitAuthor(string Name, string Email)
{
    public override string ToString() => $"{Name} <{Email}>";
}
