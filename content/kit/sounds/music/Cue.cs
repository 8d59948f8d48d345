namespace Vimbrel.Content;

/// <summary>One note or stroke as it will be played. Drums have no key; of a chord each string, and each
/// reed, is a voice of its own.</summary>
internal readonly record struct Cue(Part Part, Player Player, int Voice, double Beat, double Beats, int Key, double Strength);
