namespace Engine;

/// <summary>The random number generator of the whole game.</summary>
public static class SharedRandom
{
    private static readonly RandomSource Source = new(System.Environment.TickCount);
    private static uint nextSeed = (uint)System.Environment.TickCount;

    /// <summary>A separate generator for everything that is only heard, so that sounds don't change what happens in the game.</summary>
    public static RandomSource Sounds { get; } = new(System.Environment.TickCount);

    public static RandomState State
    {
        get => Source.State;
        set => Source.State = value;
    }

    public static float Value => Source.Value;
    public static Vector2 InsideUnitCircle => Source.InsideUnitCircle;
    public static Vector3 InsideUnitSphere => Source.InsideUnitSphere;
    public static Vector3 OnUnitSphere => Source.OnUnitSphere;

    public static void Seed(int seed)
    {
        Source.Seed(seed);
        Sounds.Seed(seed);
        nextSeed = (uint)seed;
    }

    /// <summary>Returns a seed for a separate generator, without affecting the shared one.</summary>
    internal static uint TakeSeed() => nextSeed++;

    public static int Range(int min, int max) => Source.Range(min, max);
    public static float Range(float min, float max) => Source.Range(min, max);
}
