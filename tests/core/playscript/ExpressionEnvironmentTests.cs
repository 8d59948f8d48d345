/*
 * Checks how an Environment collects members of types and objects under names and how it chooses
 * among them when an expression calls a name. The small classes at the end supply the members:
 * overloads, a mix of usable and unusable members, and non-public ones. The tests register them,
 * then invoke the names directly or evaluate whole expressions through a PlayScriptProcess.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.PlayScript;
using Xunit;
using Environment = QuenbyCore.PlayScript.Environment;

namespace QuenbyCore.Tests.PlayScript;

public sealed class ExpressionEnvironmentTests
{
    [Fact]
    public void Overload_with_the_fewest_type_conversions_is_called()
    {
        var environment = new Environment();
        Assert.True(environment.AddPublicMembers(typeof(Overloads)));
        // Both arguments fit the first overload without conversion. With (1, 1) each overload
        // needs one conversion from Int to Float, which is a tie, and with (1f, 1f) neither fits,
        // because Float isn't converted to Int.
        Assert.Equal("first", Name(2.5f, 1));
        Assert.Equal("second", Name(1, 2.5f));
        Assert.Equal("Abiguity detected for Pick(Int, Int)", Assert.Throws<AmbiguityException>(() => Name(1, 1)).Message);
        Assert.Equal("Missing overload for Pick(Float, Float)", Assert.Throws<MissingOverloadException>(() => Name(1f, 1f)).Message);

        string Name(params object[] arguments) =>
            environment.Invoke("Pick",
                new PlayScriptParameterValueList(Array.ConvertAll(arguments, argument => new PlayScriptValue(argument)))).Int32Value == 1
                    ? "first" : "second";
    }

    [Fact]
    public void Expression_reads_the_current_values_of_an_object()
    {
        var environment = new Environment();
        var lamp = new Lamp();
        Assert.True(environment.AddPublicMembers(lamp));
        // The string field, the Quaternion property, the indexer and the generic method of Lamp
        // are left out. Ordinal order puts capitals before small letters.
        Assert.Equal(["Brightness", "Near", "isLit"], environment.IdentifierToGroup.Keys.Order(StringComparer.Ordinal));
        // Set after registration, so the values read below show that the environment asks the
        // object at each call instead of keeping a copy.
        lamp.isLit = true;
        lamp.Brightness = 3f;
        Assert.True(environment.Invoke("isLit", null).BooleanValue);
        Assert.Equal(3f, environment.Invoke("Brightness", null).SingleValue);
        // Exceptions of the invoked member must reach the caller unchanged.
        Assert.Throws<DivideByZeroException>(() => environment.Invoke("Near", new PlayScriptParameterValueList([new PlayScriptValue(1)])));
        Assert.Equal("Near(Float) : Bool", environment.Getgroup("Near")!.Single().ToString());

        var field = EnvironmentMemberInfoMember.Create("lit", "", null, typeof(Lamp).GetField("isLit")!, lamp);
        // A field can only be read, so an argument list made with 1 is refused.
        Assert.Equal("Expected zero arguments for FieldInfo",
            Assert.Throws<ArgumentException>(() => field.Invoke(new PlayScriptParameterValueList(1))).Message);
    }

    [Fact]
    public void All_members_of_an_object_can_be_registered_under_one_expression_name()
    {
        var environment = new Environment();
        Assert.True(environment.Add("thing", "", new Mixed()));
        // Unlike AddPublicMembers, Add also takes the private field. It and Count() need no
        // arguments, so a call of "thing" can't decide between them.
        Assert.Equal(2, environment.Getgroup("thing")!.Count);
        Assert.Throws<AmbiguityException>(() => environment.GetType("thing", null));
    }

    [Fact]
    public void Adding_the_common_functions_twice_creates_no_duplicates()
    {
        var environment = new Environment();
        Assert.True(environment.AddCommon());
        // AddCommon has already added this namespace. The total below stays at 50, the size of the
        // namespace, instead of growing to 100.
        Assert.True(environment.AddNamespace("Math/Scalar"));
        Assert.Equal(50, environment.IdentifierToGroup.Values.Sum(group => group.Count));
        Assert.Equal(2, environment.Getgroup("Clamp")!.Count);
        Assert.Equal(": 0 Members\r\nMath: 0 Members\r\nMath/Scalar: 50 Members\r\n", EnvironmentNamespace.List());
        Assert.Throws<KeyNotFoundException>(() => environment.AddNamespace("Math/Vector"));
    }

    /// <summary>
    /// Several rows fix a rule by their numbers. Round takes halves to the even neighbour: 2 + 40 -
    /// 200 = -158. LerpAngle may pass a full turn and gives 360, not 0. InverseLerp with equal ends
    /// gives 0 instead of dividing by zero. Gamma keeps the sign: -(0.5 * 0.5) = -0.25. The powers
    /// of two for 5 and 0 give 4 + 80 + 100 = 184.
    /// </summary>
    [Theory]
    [InlineData("Round(2.5) + Round(3.5) * 10 + Round(-2.5) * 100", -158f)]
    [InlineData("Ceil(1.2) + Floor(-1.2)", 0f)]
    [InlineData("Sign(0)", 1f)]
    [InlineData("Abs(-3)", 3f)]
    [InlineData("DeltaAngle(350, 10)", 20f)]
    [InlineData("DeltaAngle(10, 350)", -20f)]
    [InlineData("MoveTowardsAngle(350, 10, 5)", 355f)]
    [InlineData("LerpAngle(350, 10, 0.5)", 360f)]
    [InlineData("Repeat(-1, 3)", 2f)]
    [InlineData("PingPong(4, 3)", 2f)]
    [InlineData("InverseLerp(2, 2, 5)", 0f)]
    [InlineData("SmoothStep(0, 8, 0.25)", 1.25f)]
    [InlineData("MoveTowards(5, 0, 2)", 3f)]
    [InlineData("Log(8, 2)", 3f)]
    [InlineData("Gamma(-0.5, 1, 2)", -0.25f)]
    [InlineData("ClosestPowerOfTwo(5) + NextPowerOfTwo(5) * 10 + NextPowerOfTwo(0) * 100", 184f)]
    [InlineData("Approximately(1, 1.0000001) && !Approximately(1, 1.1) && IsPowerOfTwo(64) ? 1 : 0", 1f)]
    [InlineData("LinearToGammaSpace(GammaToLinearSpace(0.5))", 0.5f)]
    [InlineData("PerlinNoise(2, 3)", 0.5f)]
    public void Common_functions_can_be_used_in_expressions(string code, float value)
    {
        var process = new PlayScriptProcess { code = code };
        // Must come before Evaluate, which needs the function names.
        process.Environment.AddCommon();
        Assert.Equal(value, process.Evaluate().SingleValue, 1e-5f);
    }

    /// <summary>
    /// The results differ only by overload, so the returned number tells which one was called.
    /// </summary>
    private static class Overloads
    {
        public static int Pick(float a, int b) => a > b ? 1 : 1;
        public static int Pick(int a, float b) => a > b ? 2 : 2;
    }

    private sealed class Lamp
    {
        public bool isLit;
        public string name = "";
        public float Brightness { get; set; }
        public Quaternion Turn => default;
        public float this[int index] => index;
        /// <summary>
        /// With a positive Brightness the integer division has the divisor 0 and throws, which the
        /// test uses to provoke an exception inside a member.
        /// </summary>
        public bool Near(float distance) => (int)distance / (Brightness > 0f ? 0 : 1) > 0;
        public T Any<T>(T value) => value;
    }

    private sealed class Mixed
    {
        private readonly float size = 1f;
        public int Count() => (int)size;
    }
}
