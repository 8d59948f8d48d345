/*
 * Declares draws from raw bits up to weighted choices, for generators whose state is handled
 * through IState. Integer ranges exclude their upper bound, whereas the floating-point ranges can
 * return max as implemented in Random.
 */
using QuenbyCore.State;

namespace QuenbyCore.Utility.Randomness;

/// <summary>A random number generator whose state can be saved.</summary>
public interface IRandom : IState
{
    ulong GetULong();
    double GetDouble();
    float GetFloat();
    bool GetBool();
    bool GetBool(float trueWeight, float falseWeight);
    ulong Range(ulong min, ulong exclusiveMax);
    ulong Range(ulong exclusiveMax);
    double Range(double max);
    double Range(double min, double max);
    float Range(float max);
    float Range(float min, float max);
    int Range(int exclusiveMax);
    int Range(int min, int exclusiveMax);
    int GetWeightedIndex(float[] weights);
    T? GetElement<T>(T[]? array);
    T? GetElement<T>(T[]? array, float[] weights);
}
