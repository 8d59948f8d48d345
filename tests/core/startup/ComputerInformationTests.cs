/*
 * Checks how quantities are formatted with units, and what is recorded about the computer and the
 * running game.
 */
using QuenbyCore.CoreEnvironment;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Startup;

public sealed class ComputerInformationTests
{
    [Theory]
    [InlineData(0, "0 B")]
    [InlineData(1023, "1023 B")]
    [InlineData(1536, "1.5 KB")]
    [InlineData(1048575, "1024 KB")]
    [InlineData(-2048, "-2 KB")]
    [InlineData(long.MinValue, "-8 EB")]
    public void Number_of_bytes_is_formatted_with_a_suitable_unit(long bytes, string expected) =>
        Assert.Equal(expected, UnitFormatter.Byte.FromBytes(bytes));

    [Fact]
    public void Hash_that_identifies_a_computer_does_not_depend_on_the_system_language()
    {
        using var game = new SteppedGame();
        Assert.Equal(("1 GHz", "2.4 GHz"), (UnitFormatter.Hertz.FromMegaHertz(1000), UnitFormatter.Hertz.FromMegaHertz(2400)));
        var here = EnvironmentInfo.Create();
        // The copy differs in nothing but the language; the records are unequal, yet their hashes
        // must match.
        var abroad = here with { SystemLanguage = "Elsewhere" };
        Assert.Equal(here.GetHash(), abroad.GetHash());
        Assert.NotEqual(here, abroad);
        Assert.Equal(47, here.GetHash().Length);
        Assert.Equal(("[Start] ([Start])", "[NONE]"), (RuntimeInformation.Create().OpenScenes, RuntimeInformation.Create().Controllers));
    }
}
