using Xunit;

namespace Engine.Tests;

public sealed class CleanStartTests
{
    [Fact]
    public void Static_data_registered_during_a_reset_is_also_reset()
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
