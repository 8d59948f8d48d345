using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class MathsBenchmarks : IBenchmarks
{
    private const int Count = 1_000_000;

    public void Run(Report report)
    {
        var ours = new Vector3[Count];
        var theirs = new System.Numerics.Vector3[Count];
        for (var i = 0; i < Count; i++)
        {
            ours[i] = new Vector3(i, i * 0.5f, 1f);
            theirs[i] = new System.Numerics.Vector3(i, i * 0.5f, 1f);
        }

        var turn = Quaternion.Euler(10f, 20f, 30f);
        var theirTurn = new System.Numerics.Quaternion(turn.x, turn.y, turn.z, turn.w);
        report.Compare(
            "rotate a million vectors",
            () =>
            {
                for (var i = 0; i < ours.Length; i++) ours[i] = turn * ours[i];
            },
            () =>
            {
                for (var i = 0; i < theirs.Length; i++) theirs[i] = System.Numerics.Vector3.Transform(theirs[i], theirTurn);
            },
            1.5);
    }
}
