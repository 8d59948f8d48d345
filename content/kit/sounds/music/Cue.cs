namespace Vimbrel.Content;

/// <summary>A single note or drum stroke of a player. Drums have no key. Each string or reed of a chord is a separate voice.</summary>
internal readonly record struct Cue(Part Part, Player Player, int Voice, double Beat, double Beats, int Key, double Strength);
