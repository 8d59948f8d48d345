/*
 * Checks that an action registered during a CleanStart run is already called in that run and again
 * in the next, which makes 2.
 */
using Xunit;

namespace Engine.Tests;

public sealed class CleanStartTests
{
    [Fact]
    public void Reset_includes_static_fields_that_are_registered_while_it_runs()
    {
        var isAwake = false;
        var forgotten = 0;
        CleanStart.Register(() =>
        {
            if (isAwake) return;
            isAwake = true;
            CleanStart.Register(() => forgotten++);
        });
        CleanStart.Run();
        CleanStart.Run();
        Assert.Equal(2, forgotten);
    }
}
