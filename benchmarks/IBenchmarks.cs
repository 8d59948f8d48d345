namespace Vimbrel.Benchmarks;

/// <summary>The figures of one area. Classes that implement this are found by themselves.</summary>
internal interface IBenchmarks
{
    void Run(Report report);
}
