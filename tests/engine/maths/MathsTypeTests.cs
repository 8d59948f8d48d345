/*
 * Pins down the numeric conventions of the basic maths types: tolerance, rounding, matrix layout,
 * random ranges, name hashes and noise. Most tests work on values of their own, but the random
 * test reads and changes the static state of SharedRandom, so the order of its calls matters.
 */
using System.Linq;
using Xunit;

namespace Engine.Tests;

public sealed class MathsTypeTests
{
    [Fact]
    public void Vectors_that_differ_only_by_rounding_errors_are_equal()
    {
        // The operators tolerate a difference somewhere between 0.9e-5 and 1.1e-5, while Equals is
        // exact. Assert.Equal on vectors is therefore stricter than Assert.True with ==.
        Assert.True(new Vector3(0.9e-5f, 0f) == Vector3.Zero);
        Assert.True(new Vector3(1.1e-5f, 0f) != Vector3.Zero);
        Assert.False(new Vector3(0.9e-5f, 0f).Equals(Vector3.Zero));
        Assert.Equal(Vector3.Zero, new Vector3(1e-5f, 0f).Normalized);
    }

    [Fact]
    public void Colour_values_are_rounded_when_converted_to_bytes()
    {
        // Values beyond 0 to 1 are clamped, and halves go to the even number: 0.5 becomes 0 and
        // 1.5 becomes 2.
        Color32 bytes = new Color(2f, -1f, 0.5f / 255f, 1.5f / 255f);
        Assert.Equal(new Color32(255, 0, 0, 2), bytes);
    }

    [Fact]
    public void Matrix_values_are_stored_column_by_column()
    {
        var matrix = Matrix4x4.Placement(new Vector3(1f, 2f, 3f), Quaternion.Euler(0f, 90f, 0f), new Vector3(2f, 1f, 1f));
        Assert.Equal((1f, 2f, 3f), (matrix[12], matrix[13], matrix[14]));
        Assert.Equal(matrix[0, 3], matrix[12]);
        // The scale is applied first, then the rotation, then the translation.
        var point = matrix.MultiplyPoint(Vector3.Right);
        // (1, 0, 0) is scaled to (2, 0, 0), turned to (0, 0, -2) and moved to (1, 2, 1).
        Assert.True(Vector3.Distance(new Vector3(1f, 2f, 1f), point) < 1e-5f);
        Assert.True(Vector3.Distance(Vector3.Right, (matrix.Inverse * matrix).MultiplyPoint(Vector3.Right)) < 1e-5f);
    }

    [Fact]
    public void Restoring_the_state_of_the_random_generator_repeats_the_same_numbers()
    {
        SharedRandom.Seed(42);
        SharedRandom.Range(0, 10);
        // The state must be read before the first Draw, because each draw advances it.
        var state = SharedRandom.State;
        var first = Draw();
        SharedRandom.State = state;
        Assert.Equal(first, Draw());
        Assert.Equal(5, SharedRandom.Range(5, 5));
        // The upper bound of whole numbers is exclusive, except that an empty range returns its
        // lower bound.
        Assert.Equal([0, 1, 2], Enumerable.Range(0, 200).Select(_ => SharedRandom.Range(0, 3)).Distinct().Order());

        static float[] Draw() => Enumerable.Range(0, 10).Select(_ => SharedRandom.Range(-1f, 1f)).ToArray();
    }

    /// <summary>Saves contain these hashes, so they must never change.</summary>
    [Theory]
    [InlineData("Speed", -823668238)]
    [InlineData("_MainTex", 1835697097)]
    [InlineData("Base Layer.Läuft", -1876817391)]
    [InlineData("", 0)]
    public void Hash_of_a_name_is_the_same_in_every_version_of_the_game(string name, int hash) => Assert.Equal(hash, NameHash.Of(name));

    [Fact]
    public void Perlin_noise_is_continuous_and_between_zero_and_one()
    {
        for (var i = 0; i < 2000; i++)
        {
            // x runs from -100 to about 246, so cells on both sides of zero are covered.
            float x = i * 0.173f - 100f, y = i * 0.071f;
            Assert.InRange(PerlinNoise.At(x, y), 0f, 1f);
            Assert.InRange(PerlinNoise.At(x + 0.001f, y) - PerlinNoise.At(x, y), -0.005f, 0.005f);
        }
    }
}
