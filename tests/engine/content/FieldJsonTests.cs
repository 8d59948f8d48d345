/*
 * Checks how FieldJson turns the fields of objects into JSON and back. The private classes at the
 * end serve as samples: Everything holds one field for each supported or skipped kind, and Keeper
 * records in its fields when its callbacks run. Most tests write a sample, read it back and
 * compare either the JSON or the fields, while others start from handwritten JSON to cover missing
 * fields, invalid input and reading into dictionaries.
 */
using System;
using System.Collections.Generic;
using Xunit;

namespace Engine.Tests;

public sealed class FieldJsonTests
{
    [Fact]
    public void Fields_of_every_type_are_restored_exactly_from_JSON()
    {
        // The values sit where precision or escaping is easily lost: ulong.MaxValue doesn't fit
        // into a long or exactly into a double, a third has no finite decimal form, and the text
        // holds a line break, quotes and non-ASCII letters.
        var value = new Everything
        {
            truth = true, small = -7, large = ulong.MaxValue, letter = 'ß', third = 1f / 3f, minusZero = -0f, tiny = float.Epsilon,
            endless = float.NegativeInfinity, precise = Math.PI,
            text = "Zeile\n\"zwei\" – 三", day = DayOfWeek.Friday, place = new Vector3(0.1f, 2f, -3f),
            curve = new Curve(new CurveKey(0f, 1f), new CurveKey(2f, 5f)),
            inner = new Everything.Inner { numbers = [1, 2, 3], names = ["a", "", "c"] },
            rows = [new Everything.Row { x = 1 }, new Everything.Row { x = 2 }], days = [DayOfWeek.Sunday],
        };
        // The field is private to the nested class, so even the enclosing test can only set it
        // through this method.
        value.SetHidden(5);

        var json = FieldJson.Write(value);
        var back = FieldJson.Read<Everything>(json);

        // Writing the result again compares all stored fields at once, including those not checked
        // one by one below.
        Assert.Equal(json, FieldJson.Write(back));
        Assert.Equal(json, FieldJson.Write(FieldJson.Read<Everything>(FieldJson.Write(value, indented: true))));
        Assert.Equal((value.truth, value.small, value.large, value.letter, value.third, value.tiny, value.endless, value.precise,
            value.text, value.day, value.place),
            (back.truth, back.small, back.large, back.letter, back.third, back.tiny, back.endless, back.precise, back.text, back.day,
                back.place));
        // Negative zero equals positive zero, so a comparison like the one above would not notice
        // a lost sign.
        Assert.True(float.IsNegative(back.minusZero));
        Assert.Equal(value.curve.Evaluate(0.7f), back.curve.Evaluate(0.7f));
        Assert.Equal(value.inner.numbers, back.inner.numbers);
        Assert.Equal(value.inner.names, back.inner.names);
        Assert.Equal(2, back.rows[1].x);
        // Enums are written as their number, and Friday is 5.
        Assert.Contains("\"day\":5", json, StringComparison.Ordinal);
        Assert.Contains("\"hidden\":5", json, StringComparison.Ordinal);
        // The names of the four fields that must be skipped contain "left": a readonly field, a
        // dictionary, a delegate and one marked NotSerialized. No stored name or text in the
        // sample may contain that word, or this check fails.
        Assert.DoesNotContain("left", json, StringComparison.Ordinal);
    }

    [Fact]
    public void Fields_missing_from_JSON_keep_their_previous_values()
    {
        // The unknown entry is skipped with all that is nested in it, and numbers, being absent,
        // keeps the 42 from its initializer.
        var inner = FieldJson.Read<Everything.Inner>("""{"unknown": {"deep": [1]}, "names": ["x"]}""");
        Assert.Equal(["x"], inner.names);
        Assert.Equal([42], inner.numbers);
        // Fill works on the existing object. A list that is present is replaced, not extended, so
        // 42 gives way to 1 while names stays.
        FieldJson.Fill("""{"numbers": [1]}""", inner);
        Assert.Equal(["x"], inner.names);
        Assert.Equal([1], inner.numbers);
    }

    /// <summary>
    /// The cases include text that breaks off, a wrong root, wrong kinds of value and 3000000000,
    /// which is above the int limit of 2147483647. Assert.Throws wants exactly FormatException, so
    /// an OverflowException would fail the test.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"names\": [")]
    [InlineData("[1, 2]")]
    [InlineData("{\"numbers\": [1, \"two\"]}")]
    [InlineData("{\"numbers\": [3000000000]}")]
    [InlineData("{\"names\": 5}")]
    public void Reading_invalid_JSON_throws_an_exception(string json) =>
        Assert.Throws<FormatException>(() => FieldJson.Read<Everything.Inner>(json));

    [Fact]
    public void JSON_read_callback_runs_for_inner_objects_before_outer_ones()
    {
        var outer = new Keeper { inner = new Keeper.Part { number = 3 } };
        var json = FieldJson.Write(outer);
        // The number is 4 because the outer callback raises it from 3 before the inner object is
        // written.
        Assert.Equal("{\"inner\":{\"number\":4,\"diary\":\"written \"},\"diary\":\"written \"}", json);
        var back = FieldJson.Read<Keeper>(json);
        Assert.Equal("read after 4", back.diary);
        Assert.Equal("written read", back.inner.diary);
    }

    [Fact]
    public void Any_JSON_object_can_be_read_as_a_dictionary()
    {
        var map = FieldJson.ReadMap("""{"id": {"Types": ["a", null], "size": 3, "share": 0.5, "open": true}}""");
        var entry = Assert.IsType<Dictionary<string, object?>>(map["id"]);
        Assert.Equal(new List<object?> { "a", null }, entry["Types"]);
        // The boxed values must match in type too: whole numbers arrive as long and fractions as
        // double.
        Assert.Equal((3L, 0.5, true), (entry["size"], entry["share"], entry["open"]));
    }

    [Serializable]
    private sealed class Keeper : IFieldCallbacks
    {
        public Part inner = new();
        public string diary = "";

        public void BeforeWriting()
        {
            diary = "written ";
            inner.number++;
        }

        /// <summary>
        /// The inner diary ends with "read" only once the inner callback has run. In the opposite
        /// order this would give "read after 0".
        /// </summary>
        public void AfterReading() => diary = $"read after {(inner.diary.EndsWith("read", StringComparison.Ordinal) ? inner.number : 0)}";

        [Serializable]
        public sealed class Part : IFieldCallbacks
        {
            public int number;
            public string diary = "";
            public void BeforeWriting() => diary = "written ";
            public void AfterReading() => diary += "read";
        }
    }

    [Serializable]
    private sealed class Everything
    {
        public bool truth;
        public sbyte small;
        public ulong large;
        public char letter;
        public float third;
        public float minusZero;
        public float tiny;
        public float endless;
        public double precise;
        public string text = "";
        public DayOfWeek day;
        public Vector3 place;
        public Curve curve = new();
        public Inner inner = new();
        public List<Row> rows = [];
        public DayOfWeek[] days = [];
        public readonly int leftAlone = 1;
        public Dictionary<string, int> leftOut = [];
        public Action? leftToo = null;
        [NotSerialized] public int leftInPeace = 2;
        [Serialized] private int hidden;

        public void SetHidden(int value) => hidden = value;

        [Serializable]
        public sealed class Inner
        {
            public List<int> numbers = [42];
            public string[] names = [];
        }

        [Serializable]
        public struct Row
        {
            public int x;
        }
    }
}
