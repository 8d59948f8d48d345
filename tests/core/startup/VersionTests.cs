using System;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Process;
using QuenbyCore.Versioning;
using QuenbyCore.Versioning.Git;
using Vimbrel.Tests.Kit;
using Xunit;
using Version = QuenbyCore.Versioning.Version;

namespace QuenbyCore.Tests.Startup;

public sealed class VersionTests
{
    private const string Log = """
        commit 5f2c9a1b7d3e
        Merge: 1a2b3c4 5d6e7f8
        Author: Ada B <ada@example.com>
        Date:   Thu Dec 24 18:05:09 2026 +0200

            Join the branches

            With care

        commit 77aa88bb99cc
        Author: Bo <bo@example.com>
        Date:   Wed Dec 23 09:00:00 2026 +0000

            Fold the hero

        """;

    [Fact]
    public void Missing_version_information_is_replaced_by_default_texts()
    {
        using var game = new SteppedGame();
        Assert.Equal(("Unknown Product", "Unknown Version", "Unknown Revision", "Unknown Build Time"),
            (Version.ProductName, Version.VersionName, Version.Revision, Version.BuildTimeString));
        Assert.Empty(Version.Metadata.Lookup);
        var record = MakeRecord("   ", "host", new DateTime(2026, 12, 24, 18, 5, 9, 123));
        Resources.Provide(Version.VERSION_RESOURCE_PATH, record);
        Assert.Equal(("Vimbrel", "Unknown Version", "2026-12-24T18:05:09"),
            (Version.ProductName, Version.VersionName, Version.BuildTimeString));
        Assert.Equal("R:12 SHA:abc1234+ (2.1)", Version.Revision);
        Assert.True(Version.Metadata.HasKey("demo"));
        record.SetVersion(null, null, null, null, null, null, null, null, null, default, " ", record.Copy().ToVersionString().Length > 0
            ? new Metadata() : null);
        Assert.Empty(Version.Metadata.Lookup);
    }

    [Fact]
    public void Builds_of_the_same_revision_within_two_hours_count_as_equal()
    {
        using var game = new SteppedGame();
        var revision = new RepositoryRevision("game", "1", null, null);
        var time = new DateTime(2026, 1, 1);
        Version Make(double hours, RepositoryRevision of)
        {
            var version = new Version();
            version.SetVersion("a", null, "b", null, null, "c", null, of, null, time.AddHours(hours), "d", null);
            return version;
        }

        Assert.True(Make(0, revision).Equals(Make(1.99, revision)));
        Assert.False(Make(0, revision).Equals(Make(2, revision)));
        Assert.False(Make(0, revision).Equals(Make(0, new RepositoryRevision("game", "1", null, null))));
    }

    [Fact]
    public void Git_log_is_split_into_commits()
    {
        var commits = GitCommit.ParseMany(Log);
        Assert.Equal(2, commits.Length);
        Assert.Equal(new GitMerge("1a2b3c4", "5d6e7f8"), commits[0].Merge);
        Assert.Equal("Join the branches\r\nWith care", commits[0].FullMessage);
        Assert.Equal(new DateTime(2026, 12, 24, 18, 5, 9), (DateTime)commits[0].Date);
        Assert.Null(commits[1].Merge);
        var revision = commits[1].ToRevision("5");
        Assert.Equal(("77aa88b", "Bo", "Fold the hero"), (revision.ShortIdentifier, revision.Author, revision.Message));
        Assert.Null(GitCommit.Parse("nothing"));
    }

    [Theory]
    [InlineData(" M core/a b.cs", "core/a b.cs", FileStatus.Modified)]
    [InlineData("?? new.txt", "new.txt", FileStatus.Untracked)]
    [InlineData("MM x", "x", FileStatus.Unknown)]
    public void Git_status_lines_are_parsed(string line, string path, FileStatus status) =>
        Assert.Equal(new GitFileStatusRecord(path, status), GitFileStatusRecord.Parse(line));

    [Fact]
    public void Git_status_line_without_a_file_is_rejected() =>
        Assert.Equal("Could not parse line: '-'",
            Assert.Throws<GitFileStatusRecord.ParseException>(() => GitFileStatusRecord.Parse("-")).Message);

    [Fact]
    public void Started_process_returns_its_output_and_exit_code()
    {
        var result = ProcessUtility.RunProcess("dotnet", "--version");
        Assert.Equal(0, result.ExitCode);
        Assert.StartsWith("10.", result.Output);
        Assert.Null(result.Error);
    }

    private static Version MakeRecord(string versionName, string host, DateTime time)
    {
        var metadata = new Metadata();
        metadata.Lookup["Demo"] = MetadataBase.Data.Of(true);
        var revision = new Revision("abc1234567", "12", "abc1234", time, "Ada", "Fold");
        var record = new Version();
        record.SetVersion("Vimbrel", "", "Linux", "", "1", versionName, "7",
            new RepositoryRevision("game", "2.1", revision, [new FileRecord("a", FileStatus.Added)]), [], time, host, metadata);
        return record;
    }
}
