using System.Linq;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class UnusedTextTests
{
    [Fact]
    public void Every_text_in_the_language_tables_is_used_by_the_game()
    {
        // The text ids that don't occur in the source code, because the build composes them. Only the ids of level names and pictures may
        // be composed.
        var composed = Texts.FindUnused([]).ToArray();
        Assert.All(composed, static id => Assert.Matches("^(SCENENAME|COLLECTABLE|COLLECTIBLE)_", id));
        Assert.Equal(composed.Skip(1), Texts.FindUnused([composed[0]]));
    }
}
