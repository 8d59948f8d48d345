namespace QuenbyCore.Process;

/// <summary>What another program has left.</summary>
public readonly record struct ProcessResult(int ExitCode, string? Output, string? Error)
{
    public override string ToString() => $"Code: {ExitCode}\nOutput: {Output}\nError: {Error}";
}
