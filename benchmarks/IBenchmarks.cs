namespace Vimbrel.Benchmarks;

/// <summary>The benchmarks of one area. Classes that implement this interface are found automatically.</summary>
internal interface IBenchmarks
{
    void Run(Report report);
}
