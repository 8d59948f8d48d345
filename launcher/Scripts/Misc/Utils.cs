using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using Engine;
using YamlDotNet.Core;
using YamlDotNet.Serialization;

namespace Quenby.Launcher;

/// <summary>Helper functions for logging, YAML, asynchronous work and images.</summary>
public static class Utils
{
    public const StringComparison INVARIANT = StringComparison.InvariantCultureIgnoreCase;

    // Unknown keys are ignored, because documents can be newer than this build.
    private static readonly Lazy<IDeserializer> Reader = new(static () => new DeserializerBuilder().IgnoreUnmatchedProperties().Build());

    /// <summary>Logs a message with the name of the calling source file.</summary>
    public static void Log(string msg, [CallerFilePath] string file = "") => EngineLog.Info($"[{NameOf(file)}] {msg}");

    /// <summary>
    /// Runs a task without waiting for it. Errors are logged in one line, cancellations aren't, because their reason has already been
    /// logged.
    /// </summary>
    internal static async void Forget(this Task work, [CallerFilePath] string file = "")
    {
        try
        {
            await work;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            Log(error.Message, file);
        }
    }

    /// <summary>Reads a YAML document, including merge keys. Throws if the document doesn't match the type.</summary>
    public static T? Deserialize<T>(string text) =>
        Reader.Value.Deserialize<T?>(new MergingParser(new ModestParser(new Parser(new StringReader(text)))));

    public static Task<T?> DeserializeBeside<T>(string text) => Beside(() => Deserialize<T>(text));

    /// <summary>Runs a function on a worker thread, so that it doesn't delay a frame.</summary>
    internal static Task<T> Beside<T>(Func<T> work) => GameLoop.Host.WorksInBackground ? Task.Run(work) : Task.FromResult(work());

    public static bool TryDeserialize<T>(string text, [NotNullWhen(true)] out T? result)
    {
        try
        {
            result = Deserialize<T>(text);
        }
        catch (YamlException)
        {
            result = default;
        }

        return result is not null;
    }

    public static void SetTextureAndAspect(RawImage? image, Visual? visual) => SetTextureAndAspect(image, visual?.Texture);

    public static void SetTextureAndAspect(RawImage? image, Texture? texture)
    {
        if (!image.Exists() || !texture.Exists()) return;
        image.Texture = texture;
        if (image.Get<AspectRatioFitter>() is { } fitter) fitter.AspectRatio = GetAspectRatio(texture);
    }

    public static float GetAspectRatio(Texture? texture) => texture is null ? 0f : (float)texture.Width / texture.Height;

    public static RectTransform? GetRectTransform(Component component) => component.Transform as RectTransform;

    /// <summary>
    /// Returns the language that best matches the player's. Compares the English names first, then the codes. Without a match, returns the
    /// first language.
    /// </summary>
    public static string GetBestLanguage(IReadOnlyList<string> languages, CultureInfo gameLanguage)
    {
        var first = languages.Count > 0 ? languages[0] : "";
        try
        {
            var chain = new List<CultureInfo> { gameLanguage };
            while (chain[^1].Parent is var parent && !parent.Equals(CultureInfo.InvariantCulture)) chain.Add(parent);
            Func<CultureInfo, string>[] names =
            [
                static culture => culture.EnglishName,
                static culture => culture.ThreeLetterISOLanguageName,
                static culture => culture.TwoLetterISOLanguageName,
            ];
            foreach (var name in names)
                foreach (var language in languages)
                    if (chain.Exists(culture => name(culture).Equals(language, INVARIANT))) return language;
            return first;
        }
        catch (Exception error)
        {
            Log($"{error}");
            return first;
        }
    }

    /// <summary>
    /// Returns the edit distance in percent of the longer text's length. If one text is empty, returns the length of the other.
    /// </summary>
    public static int LevenshteinDistance(string origin, string destination)
    {
        if (origin.Length == 0 || destination.Length == 0) return Math.Max(origin.Length, destination.Length);
        var previous = new int[origin.Length + 1];
        var current = new int[origin.Length + 1];
        for (var i = 0; i <= origin.Length; i++) previous[i] = i;
        for (var row = 1; row <= destination.Length; row++)
        {
            current[0] = row;
            for (var i = 1; i <= origin.Length; i++)
            {
                var replaced = previous[i - 1] + (origin[i - 1] == destination[row - 1] ? 0 : 1);
                current[i] = Math.Min(replaced, Math.Min(previous[i], current[i - 1]) + 1);
            }

            (previous, current) = (current, previous);
        }

        return previous[origin.Length] * 100 / Math.Max(origin.Length, destination.Length);
    }

    // Supports both types of path separators, because the path comes from the computer that compiled the launcher.
    private static string NameOf(string file)
    {
        var name = file[(file.LastIndexOfAny(['/', '\\']) + 1)..];
        return name.Split('.')[0];
    }
}
