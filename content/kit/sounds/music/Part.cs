namespace Vimbrel.Content;

/// <summary>What one player plays in some sections of a score.</summary>
/// <param name="Plays">Either the name of a line in the score, such as "tune+12", or a rhythmic pattern.</param>
internal sealed record Part(Stem Stem, string Sections, string Player, string Plays, double Volume);
