using System;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>A test with several cases that takes minutes. Only runs if the environment variable VIMBREL_LONG is 1.</summary>
internal sealed class LongTheoryAttribute : TheoryAttribute
{
    public LongTheoryAttribute()
    {
        if (Environment.GetEnvironmentVariable("VIMBREL_LONG") != "1") Skip = "Takes minutes; VIMBREL_LONG=1 runs it.";
    }
}
