namespace QuenbyCore.Process;

/// <summary>Exit code and output of a process.</summary>
public readonly record struct ProcessResult(int ExitCode, string? Output, string? Error)
{
    public override string ToString() => $"Code: {ExitCode}\nOutput: {Output}\nError: {Error}";
}
