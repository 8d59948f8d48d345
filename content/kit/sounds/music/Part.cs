namespace Vimbrel.Content;

/// <summary>What one player does in some sections of a score.</summary>
/// <param name="Plays">A line by its name, such as "tune+12", or a pattern.</param>
internal sealed record Part(Stem Stem, string Sections, string Player, string Plays, double Volume);
