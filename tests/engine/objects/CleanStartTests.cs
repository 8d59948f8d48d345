using Xunit;

namespace Engine.Tests;

public sealed class CleanStartTests
{
    [Fact]
    public void A_class_that_wakes_during_a_clean_start_takes_part_in_it()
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
