/*
 * Measures evaluating one script expression and compiling a long one, each beside a baseline that
 * does comparable work. The script finds the public members of the nested Things class by name,
 * and the first baseline reads the same members through reflection. The Report times both sides
 * and checks the ratio and the allocated bytes.
 */
using System.Linq;
using System.Reflection;
using Engine;
using QuenbyCore.PlayScript;
using Environment = QuenbyCore.PlayScript.Environment;

namespace Vimbrel.Benchmarks;

internal sealed class PlayScriptBenchmarks : IBenchmarks
{
    public void Run(Report report)
    {
        // With the values in Things, lit is true and near gets 3 * 2 + 1 = 7, which is below 100,
        // so each call takes the first branch and yields (0.5, 1, 1.5).
        var process = new PlayScriptProcess { code = "lit && near(speed * 2 + 1) ? place * 0.5 : Vector3(0, 2 * 3 - 1, 0)" };
        process.Environment.AddPublicMembers(typeof(Things));
        FieldInfo lit = typeof(Things).GetField("lit")!, speed = typeof(Things).GetField("speed")!,
            place = typeof(Things).GetField("place")!;
        var near = typeof(Things).GetMethod("near")!;
        // Reused by each baseline call, so that the argument array itself isn't counted as
        // allocation.
        var arguments = new object[1];
        var sum = default(Vector3);
        report.Compare(
            "evaluate an expression of four names, beside reading them by reflection",
            () => sum += process.Evaluate().Vector3Value,
            () =>
            {
                if (!(bool)lit.GetValue(null)!) return;
                arguments[0] = (float)speed.GetValue(null)! * 2f + 1f;
                if ((bool)near.Invoke(null, arguments)!) sum += (Vector3)place.GetValue(null)! * 0.5f;
            },
            8,
            // Up to 128 bytes may be allocated, because reflected members box their arguments and results.
            128);

        // Ten characters repeated 1000 times end in an operator, so the final 1 is needed to
        // complete the last multiplication.
        var product = new PlayScriptProcess { code = string.Concat(Enumerable.Repeat("(1+speed)*", 1000)) + "1" };
        var text = product.code;
        report.Compare("compile 10,000 characters, beside cutting them into tokens", product.Compile,
            () => Tokenizer.GetTokens(text).Count(), 25, 2_000_000);
    }

    private static class Things
    {
        public static bool lit = true;
        public static float speed = 3f;
        public static Vector3 place = new(1f, 2f, 3f);
        public static bool near(float distance) => distance < 100f;
    }
}
