namespace Vimbrel.Content;

/// <summary>One note: when it begins and how long it is written, in beats; key 60 is the middle C, 0 a rest.</summary>
internal readonly record struct Note(double Beat, double Beats, int Key, float Strength);
