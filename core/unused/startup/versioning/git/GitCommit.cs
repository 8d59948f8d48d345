/*
 * Extracts commits from git log text with one regular expression and keeps their parts as values.
 * The pattern constants are joined in the order in which git log prints the parts, and their named
 * groups are what Parse reads from a match, so a group must be renamed in both places. Parse takes
 * the first match in a text, ParseMany takes them all. Short hash, full message and revision are
 * derived from the stored parts.
 */
using System;
using System.Globalization;
using System.Linq;
using System.Text.RegularExpressions;
using QuenbyCore.Utility;

namespace QuenbyCore.Versioning.Git;

/// <summary>A commit, parsed from the output of git log.</summary>
public readonly partial record struct GitCommit(string? CommitHash, GitMerge? Merge, GitAuthor Author, EngineDateTime Date, string? Title,
    string? Message)
{
    public const string COMMIT_HASH_PATTERN = @"commit\s+(?<HASH>[a-z0-9]+)\r?\n";
    public const string OPTIONAL_MERGE_PATTERN = @"(Merge:\s+(?<MERGE_A>[a-z0-9]+)\s+(?<MERGE_B>[a-z0-9]+)\r?\n)?";
    public const string AUTHOR_PATTERN = @"Author:\s+(?<AUTHOR_NAME>.+)\s+\<(?<AUTHOR_EMAIL>.+)\>\r?\n";
    /// <summary>
    /// The lazy quantifier leaves a carriage return to \r?. The dot would match it as well, and the
    /// date would then not fit the exact formats.
    /// </summary>
    public const string DATE_PATTERN = @"Date:\s+(?<DATE>.+?)\r?\n";
    /// <summary>
    /// The blank line above the title needs no pattern of its own, because \s also matches line
    /// ends: its line feed counts as one of the four characters. The title must be followed by a
    /// line end.
    /// </summary>
    public const string TITLE_PATTERN = @"\s{4}\s*(?<TITLE>.+?)\r?\n";
    public const string OPTIONAL_EMPTY_LINE_PATTERN = @"(\s*\r?\n)?";
    /// <summary>
    /// The dot stops at a line feed, so this captures one line of the message body.
    /// </summary>
    public const string OPTIONAL_MESSAGE_PATTERN = @"(\s{4}\s*(?<MESSAGE>.*?)\r?\n)?";

    private const string Pattern =
        COMMIT_HASH_PATTERN + OPTIONAL_MERGE_PATTERN + AUTHOR_PATTERN + DATE_PATTERN + TITLE_PATTERN + OPTIONAL_EMPTY_LINE_PATTERN +
            OPTIONAL_MESSAGE_PATTERN;

    /// <summary>The default date format of git log, and the ISO format.</summary>
    private static readonly string[] DateFormats = ["ddd MMM d HH:mm:ss yyyy zzz", "yyyy-MM-dd HH:mm:ss zzz"];

    [GeneratedRegex(Pattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex REGEX { get; }

    /// <summary>
    /// A hash of up to seven characters is returned whole, and null stays null.
    /// </summary>
    public string? ShortCommitHash => CommitHash is { Length: > 7 } hash ? hash[..7] : CommitHash;
    public string? FullMessage =>
        string.IsNullOrEmpty(Message) ? Title ?? Message : string.IsNullOrEmpty(Title) ? Message : $"{Title}\r\n{Message}";

    /// <summary>Returns the first commit in a text, or null.</summary>
    public static GitCommit? Parse(string text) => REGEX.Match(text) is { Success: true } match ? Parse(match.Groups) : null;

    public static GitCommit[] ParseMany(string text) => [.. REGEX.Matches(text).Select(static match => Parse(match.Groups))];

    /// <summary>
    /// A group that took no part in the match has an empty Value, so a missing message is stored as
    /// empty text, not null. The merge is tested with Success to get null instead.
    /// </summary>
    public static GitCommit Parse(GroupCollection groups) => new(
        groups["HASH"].Value,
        groups["MERGE_A"].Success && groups["MERGE_B"].Success ? new GitMerge(groups["MERGE_A"].Value, groups["MERGE_B"].Value) : null,
        new GitAuthor(groups["AUTHOR_NAME"].Value, groups["AUTHOR_EMAIL"].Value),
        ParseDate(groups["DATE"].Value),
        groups["TITLE"].Value,
        groups["MESSAGE"].Value);

    public Revision ToRevision(string? index) => new(CommitHash, index, ShortCommitHash, Date, Author.Name, FullMessage);

    public override string ToString() =>
        $"commit {CommitHash}\r\nAuthor: {Author}\r\nDate:   {Date.ToString(EngineDateTime.TIME_FORMAT)}\r\n\r\n    {Title}"
        + (string.IsNullOrEmpty(Message) ? "\r\n" : $"\r\n\r\n    {Message}\r\n");

    /// <summary>
    /// Keeps the clock time as written and drops the offset: 10:00 +0200 stays 10:00. Text in
    /// another format goes to DateTime.Parse, which throws if it can't read it.
    /// </summary>
    private static DateTime ParseDate(string text) =>
        DateTimeOffset.TryParseExact(text, DateFormats, CultureInfo.InvariantCulture, DateTimeStyles.None, out var exact)
            ? exact.DateTime
            : DateTime.Parse(text, CultureInfo.InvariantCulture);
}
