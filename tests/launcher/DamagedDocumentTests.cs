/*
 * Feeds deeply nested, self-referencing, oversized and randomly damaged documents to the news
 * screen and checks that it returns to the game exactly once. The fixed traps and the seeded
 * damage both go through ReadIt, which replaces the server's documents, hangs a new screen and
 * waits for it. One board serves a whole run, so each pass has to write all documents again to
 * undo the damage of the previous pass.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.Linq;
using System.Text;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Quenby.Launcher.Tests;

/// <summary>Whatever documents a server sends, after seven seconds the news screen is open or the game continues.</summary>
public sealed class DamagedDocumentTests
{
    /// <summary>Short documents that would take extremely long to read without protection.</summary>
    private static readonly string[] Traps =
    [
        new('[', 200_000), new('{', 100_000), string.Concat(Enumerable.Repeat("- ", 100_000)),
        string.Concat(Enumerable.Repeat("? ", 50_000)),
        "a: &a {<<: *a}", "games: &a [near, *a]", Doubled("[*{0}, *{0}]"), Doubled("{{<<: [*{0}, *{0}], {1}: 1}}"),
        "games: [" + string.Concat(Enumerable.Repeat("near, ", 9_000)) + "]\nassets: {localizations-path: texts.csv, icons: {}}",
        "key" + new string(',', 500_000) + "\nculture" + new string(',', 500_000), "\"" + new string('\n', 500_000),
        "- {uri: near, children: [" + string.Concat(Enumerable.Repeat("one, near, ", 4_000)) + "]}",
    ];

    /// <summary>
    /// Characters with a meaning in YAML or CSV, so that a single insertion can change the
    /// structure of a document and not just a value.
    /// </summary>
    private const string Signs = "[]{}&*:-,'\"#|>%@!?\n\t\0";

    [Theory]
    [InlineData("content.yml")]
    [InlineData("texts.csv")]
    [InlineData("near/content.yml")]
    [InlineData("one/content.yml")]
    public void Malicious_news_document_never_blocks_the_game(string path)
    {
        using var board = new Board();
        for (var i = 0; i < Traps.Length; i++)
            ReadIt(board, new Dictionary<string, string>(Board.WithTexts) { [path] = Traps[i] }, $"Trap {i}");
    }

    [Fact]
    public void Damaged_news_document_never_blocks_the_game() => Damage(0, 40);

    [LongFact]
    public void Thousands_of_damaged_news_documents_never_block_the_game() => Damage(1000, 3000);

    /// <summary>
    /// Each number from first to first + count - 1 is a seed, so (0, 40) covers 0 to 39. A failure
    /// message names its seed, which is enough to create the same document again.
    /// </summary>
    private static void Damage(int first, int count)
    {
        using var board = new Board();
        for (var seed = first; seed < first + count; seed++)
        {
            var random = new Random(seed);
            var documents = new Dictionary<string, string>(Board.WithTexts);
            // Sorted because a dictionary guarantees no order, and a seed must always pick the
            // same document.
            var path = documents.Keys.Order(StringComparer.Ordinal).ElementAt(random.Next(documents.Count));
            var text = new StringBuilder(documents[path]);
            for (var wounds = random.Next(1, 6); wounds > 0; wounds--)
            {
                var at = random.Next(text.Length);
                // Next excludes its upper bound, so a piece has 1 to 11 characters and ends within
                // the text: with 3 characters left, the bound is 4 and the length at most 3.
                var length = random.Next(1, Math.Min(12, text.Length - at + 1));
                switch (random.Next(5))
                {
                    case 0: text.Remove(at, length); break;
                    case 1: text.Insert(at, text.ToString(at, length)); break;
                    case 2: text.Insert(at, Signs[random.Next(Signs.Length)]); break;
                    case 3: text[at] = (char)random.Next(1, 0x3000); break;
                    default: text.Insert(at, text.ToString(at, length), random.Next(1, 2000)); break;
                }

                // Another round would take a piece of length 1 from the empty text, and removing
                // or copying that would throw.
                if (text.Length == 0) break;
            }

            documents[path] = text.ToString();
            ReadIt(board, documents, $"{seed}, {path}");
        }
    }

    /// <summary>Opens a new news screen with the given documents. Only its graphics are reused.</summary>
    private static void ReadIt(Board board, Dictionary<string, string> documents, string name)
    {
        var clock = Stopwatch.StartNew();
        foreach (var (path, text) in documents) board.Server.Files[path] = Encoding.UTF8.GetBytes(text);
        board.Hang().Bridge.Activate();
        Until(() => board.Bridge.Returns > 0 || board.IsOpen, 7.1);
        // An open screen returns to the game only after Exit. If it gave up on the documents, the
        // return has already been counted. The bridge is new for each document, so its count
        // starts at zero.
        if (board.IsOpen) board.View.Exit();
        Until(() => board.Bridge.Returns > 0, 1.0);
        Assert.True(board.Bridge.Returns == 1, $"{name}: {board.Bridge.Returns} returns. {string.Join('\n', board.Said.TakeLast(5))}");
        Assert.True(clock.Elapsed.TotalSeconds < 15.0, $"{name} took {clock.Elapsed}.");

        // Unlike Board.Until, this ends quietly when time runs out, so that the assertion can name
        // the document that failed.
        void Until(Func<bool> isDone, double atMost)
        {
            for (var end = Time.SinceStart + atMost; Time.SinceStart < end && !isDone();) board.Listen();
        }
    }

    /// <summary>Creates a document in which each part refers twice to the previous one, so that it expands exponentially.</summary>
    private static string Doubled(string pair)
    {
        // {0} is the previous anchor and {1} a key that is unique to the part. With the pattern
        // [*{0}, *{0}], part 1 becomes "a1: &a1 [*a0, *a0]", and a39 would expand to 2^39 copies
        // of a0.
        var text = new StringBuilder("a0: &a0 {x: 1}\n");
        for (var i = 1; i < 40; i++)
            text.Append($"a{i}: &a{i} ").AppendFormat(CultureInfo.InvariantCulture, pair, $"a{i - 1}", $"x{i}").Append('\n');
        return text.ToString();
    }
}
