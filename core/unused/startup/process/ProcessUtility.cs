/*
 * Starts a process, collects its output and error streams line by line, and returns both with the
 * exit code once the process has ended. The first overload builds start information that redirects
 * both streams and passes it to the second, which does the work. The calling thread is blocked
 * until the process exits.
 */
using System.Diagnostics;
using System.Text;
using Engine;

namespace QuenbyCore.Process;

/// <summary>Runs a process and waits for it to exit; used by build tools.</summary>
public static class ProcessUtility
{
    public static ProcessResult RunProcess(string fileName, string arguments, string? workingDirectory = null,
        ProcessLogLevel logLevel = ProcessLogLevel.None) => RunProcess(
        new ProcessStartInfo(fileName, arguments)
        {
            CreateNoWindow = true,
            UseShellExecute = false,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            StandardOutputEncoding = Encoding.UTF8,
            StandardErrorEncoding = Encoding.UTF8,
            WorkingDirectory = workingDirectory ?? "",
        },
        logLevel);

    public static ProcessResult RunProcess(ProcessStartInfo startInfo, ProcessLogLevel logLevel)
    {
        // The builders are created by the first line that isn't empty, so a silent stream gives
        // null in the result.
        StringBuilder? output = null, errors = null;
        using var process = new System.Diagnostics.Process { StartInfo = startInfo };
        process.OutputDataReceived += (_, line) => SafeWrite(ref output, line.Data);
        process.ErrorDataReceived += (_, line) => SafeWrite(ref errors, line.Data);
        process.Start();
        // Reading both streams in the background keeps the process from stalling on a full pipe.
        // The Begin methods throw for a stream that isn't redirected, hence the checks.
        if (startInfo.RedirectStandardOutput) process.BeginOutputReadLine();
        if (startInfo.RedirectStandardError) process.BeginErrorReadLine();
        // The overload without a time limit also waits for the remaining output.
        process.WaitForExit();

        var result = new ProcessResult(process.ExitCode, output?.ToString(), errors?.ToString());
        if ((logLevel & ProcessLogLevel.StandardOutput) != 0 && result.Output is { Length: > 0 } text) EngineLog.Info(text);
        if ((logLevel & ProcessLogLevel.ErrorOutput) != 0 && result.Error is { Length: > 0 } error) EngineLog.Error(error);
        if ((logLevel & ProcessLogLevel.ErrorExitCode) != 0 && result.ExitCode != 0) EngineLog.Error($"ExitCode: {result.ExitCode}");
        return result;
    }

    private static void SafeWrite(ref StringBuilder? text, string? line)
    {
        // Data is null at the end of a stream. Blank lines are dropped too, so the text isn't an
        // exact copy of the output.
        if (!string.IsNullOrEmpty(line)) (text ??= new StringBuilder()).AppendLine(line);
    }
}
