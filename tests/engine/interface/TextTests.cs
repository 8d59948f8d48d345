using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;
using Xunit.Abstractions;

namespace Engine.Tests;

public sealed class TextTests(ITestOutputHelper output)
{
    [Fact]
    public void Dump()
    {
        using var game = new SteppedGame();
        foreach (var (script, text) in new[] { (FontScript.Latin, "Hello <sprite=x> world ∞ × → done"), (FontScript.Arabic, "مرحبا بالعالم، هذا نص عربي 123 و 45 نهاية"), (FontScript.Japanese, "こんにちは世界。骨、直、海：ドアを開けて。") })
        {
            var shaped = new ShapedText();
            TextShaper.Shape(shaped, text, FontAsset.Body(script), 30f, 260f, false);
            output.WriteLine($"{script} {shaped.Width} x {shaped.Height}, {shaped.Lines.Count} lines: {string.Join(" ", shaped.Lines.Select(l => l.Width))}");
            foreach (var g in shaped.Glyphs) output.WriteLine($"  {g.Glyph} {g.X:0.0} {g.Y:0.0} line {g.Line}");
            for (var i = 0; i < shaped.Characters.Count; i++) output.WriteLine($"   {text[System.Math.Min(i, text.Length - 1)]} {shaped.Characters[i]}");
        }
    }
}
