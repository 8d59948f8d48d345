using System;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>A check that takes minutes: it runs only when somebody asks for it, with the
/// environment variable VIMBREL_LONG set to 1.</summary>
internal sealed class LongFactAttribute : FactAttribute
{
    public LongFactAttribute()
    {
        if (Environment.GetEnvironmentVariable("VIMBREL_LONG") != "1")
        {
            Skip = "Takes minutes; VIMBREL_LONG=1 runs it.";
        }
    }
}
