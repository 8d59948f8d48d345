using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// A shader file as read. It is plain GLSL with a few words more: "#pragma shader", "queue", "tag", "keywords" and "pass" say how to draw,
/// and "still" that a thing looks the same until somebody changes it; "property" declares a uniform that materials set, with its default;
/// "varying" goes from vertices to pixels.
/// </summary>
internal sealed class ShaderSource
{
    /// <summary>Drivers mix up the numbers of files, but not those of lines: each file's lines begin at a round number.</summary>
    public const int LinesPerFile = 10_000;

    private readonly StringBuilder text = new();
    private readonly HashSet<string> included = [];

    private ShaderSource()
    {
    }

    public string Name { get; private set; } = "";
    public int Queue { get; private set; } = RenderQueue.Geometry;

    /// <summary>Whether the shader reads the picture drawn so far, as "_PictureSoFar".</summary>
    public bool GrabsPicture { get; private set; }

    /// <summary>Whether a thing looks the same as long as nobody changes it, its material or the globals.</summary>
    public bool KeepsLook { get; private set; }

    /// <summary>The ids of the properties that materials set.</summary>
    public HashSet<int> Declared { get; } = [];

    /// <summary>The values of uniforms that nobody sets.</summary>
    public ShaderValues Defaults { get; } = new();

    /// <summary>Uniform samplers that are not white by default.</summary>
    public Dictionary<int, string> DefaultTextures { get; } = [];

    public Dictionary<string, string> Tags { get; } = [];
    public List<string> Keywords { get; } = [];

    /// <summary>Keywords that are on once a material has set a property, or while a global differs from its
    /// default: unused looks cost nothing.</summary>
    public List<(int Property, string Keyword)> Switches { get; } = [];

    public List<PassState> Passes { get; } = [];

    /// <summary>The files behind the numbers in the card's error messages.</summary>
    public List<string> Files { get; } = [];

    /// <summary>The GLSL text without its head, includes filled in.</summary>
    public string Text => text.ToString();

    /// <param name="file">Its name in messages.</param>
    /// <param name="source">The text of the file.</param>
    /// <param name="open">Answers the text of an included file, or nothing.</param>
    public static ShaderSource Parse(string file, string source, Func<string, string?> open)
    {
        var result = new ShaderSource();
        result.Read(file, source, open);
        if (result.Name.Length == 0) result.Name = file;
        if (result.Passes.Count == 0) result.Passes.Add(PassState.Default);
        return result;
    }

    private void Read(string file, string source, Func<string, string?> open)
    {
        var number = Files.Count;
        Files.Add(file);
        text.Append("#line ").Append(number * LinesPerFile + 1).Append('\n');
        var line = 0;
        foreach (var raw in source.AsSpan().EnumerateLines())
        {
            line++;
            var trimmed = raw.Trim();
            if (trimmed.StartsWith("#include"))
            {
                var name = trimmed["#include".Length..].Trim().Trim('"').ToString();
                if (included.Add(name))
                {
                    var found = open(name);
                    if (found is null) EngineLog.Error($"{file}:{line}: there is no file {name} to include.");
                    else Read(name, found, open);
                }

                text.Append("#line ").Append(number * LinesPerFile + line + 1).Append('\n');
                continue;
            }

            if (trimmed.StartsWith("#pragma"))
            {
                ReadPragma(file, line, trimmed["#pragma".Length..].Trim().ToString());
                text.Append('\n');
                continue;
            }

            if (trimmed.StartsWith("property ") || trimmed.StartsWith("uniform ")) ReadUniform(file, line, trimmed);
            text.Append(raw).Append('\n');
        }
    }

    /// <summary>Reads "kind type name = default; // picture".</summary>
    private void ReadUniform(string file, int line, ReadOnlySpan<char> declaration)
    {
        var end = declaration.IndexOf(';');
        if (end < 0) return;
        var head = declaration[..end];
        var equals = head.IndexOf('=');
        var value = equals < 0 ? default : head[(equals + 1)..].Trim();
        if (equals >= 0) head = head[..equals];
        Span<Range> words = stackalloc Range[4];
        if (head.Split(words, ' ', StringSplitOptions.RemoveEmptyEntries) != 3 || head.IndexOf('[') >= 0) return;
        ReadOnlySpan<char> type = head[words[1]], name = head[words[2]];
        var id = ShaderProperty.Of(name.ToString());
        if (head[words[0]] is "property") Declared.Add(id);
        if (type.StartsWith("sampler"))
        {
            var comment = declaration[(end + 1)..].Trim().TrimStart('/').Trim();
            if (!comment.IsEmpty) DefaultTextures[id] = comment.ToString();
            return;
        }

        if (value.IsEmpty) return;
        Span<float> numbers = stackalloc float[4];
        var isVector = value.StartsWith("vec");
        if (isVector) value = value[(value.IndexOf('(') + 1)..].TrimEnd(')');
        var count = 0;
        foreach (var range in value.Split(','))
        {
            if (count < 4 && float.TryParse(value[range].Trim(), NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[count]))
                count++;
            else EngineLog.Error($"{file}:{line}: the default of {name} is no plain number.");
        }

        // vec4(1.0) means four ones.
        if (count == 1) numbers[1..].Fill(numbers[0]);
        if (isVector) Defaults.SetVector(id, new Vector4(numbers[0], numbers[1], numbers[2], numbers[3]));
        else Defaults.SetNumber(id, numbers[0]);
    }

    private void ReadPragma(string file, int line, string pragma)
    {
        var space = pragma.IndexOf(' ', StringComparison.Ordinal);
        var word = space < 0 ? pragma : pragma[..space];
        var rest = space < 0 ? "" : pragma[(space + 1)..].Trim();
        switch (word)
        {
            case "shader": Name = rest; break;
            case "keywords": Keywords.AddRange(rest.Split(' ', StringSplitOptions.RemoveEmptyEntries)); break;
            case "queue":
                Queue = rest switch
                {
                    "background" => RenderQueue.Background,
                    "geometry" => RenderQueue.Geometry,
                    "transparent" => RenderQueue.Transparent,
                    "overlay" => RenderQueue.Overlay,
                    _ => int.TryParse(rest, NumberStyles.Integer, CultureInfo.InvariantCulture, out var queue)
                        ? queue : Fail(file, line, rest),
                };
                break;
            case "grab": GrabsPicture = true; break;
            case "still": KeepsLook = true; break;
            case "tag":
                var parts = rest.Split(' ', 2);
                Tags[parts[0]] = parts.Length > 1 ? parts[1] : "";
                break;
            case "switch":
                var names = rest.Split(' ', 2);
                Switches.Add((ShaderProperty.Of(names[0]), names[^1].Trim()));
                break;
            case "pass":
                Passes.Add(ReadPass(file, line, rest));
                break;
            default:
                Fail(file, line, pragma);
                break;
        }
    }

    private static PassState ReadPass(string file, int line, string settings)
    {
        var pass = PassState.Default;
        foreach (var setting in settings.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (setting)
            {
                case "blend=alpha": pass.Blend = BlendMode.Alpha; break;
                case "blend=premultiplied": pass.Blend = BlendMode.Premultiplied; break;
                case "blend=additive": pass.Blend = BlendMode.Additive; break;
                case "blend=multiply": pass.Blend = BlendMode.Multiply; break;
                case "blend=twofold": pass.Blend = BlendMode.Twofold; break;
                case "write=off": pass.DepthWrite = false; break;
                case "test=always": pass.IgnoresDepth = true; break;
                case "cull=off": pass.ShowsBothSides = true; break;
                case "offset=on": pass.Offset = true; break;
                case "stencil=sways": pass.Stencil = StencilTest.Sways; break;
                case "stencil=swaying": pass.Stencil = StencilTest.Swaying; break;
                case "stencil=mark": pass.Stencil = StencilTest.Mark(1); break;
                case "stencil=marked": pass.Stencil = StencilTest.Where(StencilComparison.Equal, 1); break;
                case "stencil=spare":
                    pass.StencilFromProperties = true;
                    pass.Stencil = StencilTest.Where(StencilComparison.NotEqual, 0);
                    break;
                default: Fail(file, line, setting); break;
            }
        }

        return pass;
    }

    private static int Fail(string file, int line, string text)
    {
        EngineLog.Error($"{file}:{line}: \"{text}\" means nothing in a shader.");
        return RenderQueue.Geometry;
    }
}
