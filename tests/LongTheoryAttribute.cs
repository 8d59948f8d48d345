using System;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>The same for a check with several cases.</summary>
internal sealed class LongTheoryAttribute : TheoryAttribute
{
    public LongTheoryAttribute()
    {
        if (Environment.GetEnvironmentVariable("VIMBREL_LONG") != "1") Skip = "Takes minutes; VIMBREL_LONG=1 runs it.";
    }
}
