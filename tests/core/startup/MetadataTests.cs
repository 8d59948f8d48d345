using System;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Startup;

public sealed class MetadataTests
{
    [Fact]
    public void Metadata_values_keep_their_types_when_stored()
    {
        var written = new Metadata();
        written.Lookup["LowViolence"] = MetadataBase.Data.Of(true);
        written.Lookup["Delay"] = MetadataBase.Data.Of(0.5f);
        written.Lookup["Small"] = new("System.Int16", "7");
        written.Lookup["Place"] = MetadataBase.Data.Of(new Vector3(1f, 2f, 3f));
        written.Lookup["Key"] = new("QuenbyCore.Utility.Clock", "3");
        var read = QuenbyJsonUtility.FromJson<Metadata>(QuenbyJsonUtility.ToJson(written));

        Assert.True(read.TryGetValue<bool>("lowviolence", out var low) && low);
        Assert.False(read.TryGetValue<float>("LowViolence", out _));
        Assert.Equal(0.5f, read.GetValue<float>("Delay"));
        Assert.Equal(new Vector3(1f, 2f, 3f), read.GetValue<Vector3>("Place"));
        Assert.True(read.TryGetValue<int>("Small", out var small) && small == 7);
        Assert.False(read.TryGetValue<short>("Small", out _));
        Assert.Null(read.GetValue("Missing"));
    }

    [Theory]
    [InlineData("System.Int32", "many")]
    [InlineData("System.Int32", "99999999999")]
    [InlineData("System.Single", "0,5")]
    [InlineData("Nowhere.Thing", "1")]
    [InlineData("a,b[[,", "1")]
    public void Damaged_metadata_entry_causes_no_exception(string type, string value)
    {
        var metadata = new Metadata();
        metadata.Lookup["x"] = new(type, value);
        Assert.False(metadata.TryGetValue<int>("x", out _) || metadata.TryGetValue<float>("x", out _) || metadata.TryGetValue("x", out _));
    }

    [Fact]
    public void Metadata_comparison_is_case_insensitive()
    {
        Metadata part = new(), whole = new();
        part.Lookup["Firm"] = MetadataBase.Data.Of("one");
        whole.Lookup["firm"] = MetadataBase.Data.Of("ONE");
        whole.Lookup["Demo"] = MetadataBase.Data.Of(true);
        Assert.True(part.IsSubSetOf(whole) && new Metadata().IsSubSetOf(part));
        Assert.False(whole.IsSubSetOf(part));
    }

    [Fact]
    public void Command_line_options_are_case_insensitive()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["game", "-Level", "W01_L02", "-speed", "0.5", "-last"];
        Assert.True(CommandLineArgumentUtility.ContainsArgument("-level"));
        Assert.True(CommandLineArgumentUtility.TryGetValueAfterArgument("-level", out string? level) && level == "W01_L02");
        Assert.True(CommandLineArgumentUtility.TryGetValueAfterArgument("-speed", out float speed) && speed == 0.5f);
        Assert.False(CommandLineArgumentUtility.TryGetValueAfterArgument("-level", out int _));
        Assert.False(CommandLineArgumentUtility.TryGetValueAfterArgument("-last", out string? _));
        Assert.False(CommandLineArgumentUtility.TryGetValueAfterArgument("-speed", out DateTime _));
    }
}
