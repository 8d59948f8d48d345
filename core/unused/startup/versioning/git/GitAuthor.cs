/*
 * Holds a commit author and formats it as git log does, with the email in angle brackets.
 */
namespace QuenbyCore.Versioning.Git;

public readonly record struct GitAuthor(string Name, string Email)
{
    public override string ToString() => $"{Name} <{Email}>";
}
