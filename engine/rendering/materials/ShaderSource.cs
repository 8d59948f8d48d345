using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// A parsed shader file: GLSL with some extensions. The pragmas "shader", "queue", "tag", "keywords" and "pass" define how to draw, and
/// "still" marks shaders whose look doesn't change by itself. "property" declares a uniform that materials can set, with its default value.
/// "varying" declares a value that is passed from vertices to pixels.
/// </summary>
internal sealed class ShaderSource
{
    /// <summary>
    /// Difference between the line numbers at which two included files start. Drivers report correct line numbers but wrong file numbers,
    /// so the line number must also identify the file.
    /// </summary>
    public const int LinesPerFile = 10_000;

    private readonly StringBuilder text = new();
    private readonly HashSet<string> included = [];

    private ShaderSource()
    {
    }

    public string Name { get; private set; } = "";
    public int Queue { get; private set; } = RenderQueue.Geometry;

    /// <summary>Whether the shader reads the image drawn so far, as "_PictureSoFar".</summary>
    public bool GrabsPicture { get; private set; }

    /// <summary>
    /// Whether the shader isn't animated. An object with such a shader looks the same until the object, its material or a global value is
    /// changed.
    /// </summary>
    public bool KeepsLook { get; private set; }

    /// <summary>The IDs of the properties for materials.</summary>
    public HashSet<int> Declared { get; } = [];

    public ShaderValues Defaults { get; } = new();

    /// <summary>The default textures of the shader's properties, by property ID. White ones aren't included.</summary>
    public Dictionary<int, string> DefaultTextures { get; } = [];

    public Dictionary<string, string> Tags { get; } = [];
    public List<string> Keywords { get; } = [];

    /// <summary>
    /// Keywords that enable optional parts of the shader. Each keyword is activated automatically once a material has set its property, or
    /// while a global value differs from its default. Unused parts therefore cost no time.
    /// </summary>
    public List<(int Property, string Keyword)> Switches { get; } = [];

    public List<PassState> Passes { get; } = [];

    /// <summary>The source files, in the order of their numbers in error messages.</summary>
    public List<string> Files { get; } = [];

    /// <summary>The GLSL text with all included files, but without the header.</summary>
    public string Text => text.ToString();

    /// <param name="file">The file name for error messages.</param>
    /// <param name="source">The text of the file.</param>
    /// <param name="open">Returns an included file's text, or null if it doesn't exist.</param>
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
                    if (found is null) EngineLog.Error($"{file}:{line}: the included file {name} doesn't exist.");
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

    /// <summary>Parses a declaration of the form "kind type name = default; // texture".</summary>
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
            else EngineLog.Error($"{file}:{line}: the default value of {name} must consist of one to four numbers.");
        }

        // As in GLSL, a single value applies to all four components, for example in vec4(1.0).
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
        EngineLog.Error($"{file}:{line}: unknown directive \"{text}\".");
        return RenderQueue.Geometry;
    }
}
