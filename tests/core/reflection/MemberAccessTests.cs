/*
 * Checks reading, writing and calling members by name through extension methods on objects and
 * types. The requested type takes part in the lookup, so the same name can lead to different
 * members. Passing an instance reaches its members, including inherited and non-public ones, while
 * passing a Type reaches static ones. The nested types supply the cases: hiding, overloads,
 * generics, a struct, and an accessor registered with DelegateLinker.
 */
using System;
using Engine;
using QuenbyCore.Reflection;
using Xunit;

namespace QuenbyCore.Tests.Reflection;

public sealed class MemberAccessTests
{
    [Fact]
    public void Fields_and_properties_of_all_kinds_are_read_and_written_by_name()
    {
        var thing = new Derived();
        thing.SetValue("Speed", 2.5f);
        thing.SetValue("count", 7);
        thing.SetValue("Hidden", true);
        // Here the value is passed as a boxed object, so the type of the property must be found
        // from the member and not from the type argument.
        thing.SetValue<object>("Mood", Mood.Happy);
        thing.SetValue("Place", new Vector3(1f, 2f, 3f));
        thing.SetValue("Label", "north");

        Assert.Equal(2.5f, thing.GetValue<float>("Speed"));
        Assert.Equal(7, thing.GetValue<int>("count"));
        Assert.True(thing.GetValue<bool>("Hidden"));
        Assert.Equal(Mood.Happy, thing.GetValue<object>("Mood"));
        Assert.Equal(new Vector3(1f, 2f, 3f), thing.GetValue<Vector3>("Place"));
        Assert.Equal("north", thing.GetValue<string>("Label"));
        Assert.Equal("north", thing.GetValue<object>("Label"));

        // Total is declared in Base, so static members must be found through the derived type too.
        typeof(Derived).SetValue("Total", 12);
        Assert.Equal(12, typeof(Derived).GetValue<int>("Total"));

        // The struct is boxed once and kept as an object. The write then changes this box, and
        // Twice reads 4 * 2 = 8; a fresh box for each call would lose the new value.
        object cell = new Cell(1);
        cell.SetValue("column", 4);
        Assert.Equal(8, cell.GetValue<int>("Twice"));
        Assert.Equal(5, new Box<int> { Content = 5 }.GetValue<int>("Content"));
    }

    [Fact]
    public void Property_is_preferred_to_a_field_of_the_same_name()
    {
        var thing = new Derived();
        Assert.Equal("property", thing.GetValue<string>("both"));
        // The property of Derived is a string and can't supply an int, so the hidden field of Base
        // is found instead.
        Assert.Equal(1, thing.GetValue<int>("both"));
    }

    [Fact]
    public void Members_with_the_same_name_in_two_classes_are_not_confused()
    {
        Assert.Equal(3, new Box<int> { Content = 3 }.GetValue<int>("Content"));
        // Box<int> and Box<string> are different types with a member of the same name, so an
        // accessor remembered for one must not be used for the other.
        Assert.Equal("three", new Box<string> { Content = "three" }.GetValue<string>("Content"));
        var thing = new Derived();
        Assert.Equal(0f, thing.GetValue<float>("Speed"));
        thing.SetValue("Speed", 1f);
        Assert.Equal(1f, thing.GetValue<float>("Speed"));
    }

    [Fact]
    public void Method_called_by_name_throws_its_original_exception()
    {
        var thing = new Derived();
        // Reset has two overloads; without arguments the one without parameters is chosen, which
        // sets -1.
        thing.InvokeVoid("Reset");
        Assert.Equal(-1, thing.count);
        // The type arguments are all object, yet the typed parameters of Join must receive their
        // values. Join ignores the mood, so the text is "a" + 1 + True.
        Assert.Equal("a1True", ReflectionUtility.InvokeInternal<object, object, object, object, object>(typeof(Derived), "Join", thing, "a",
            1, true, Mood.Calm));
        // The caller sees the exception itself, not a TargetInvocationException around it.
        Assert.Equal("This is a test exception.", Assert.Throws<InvalidOperationException>(() => thing.InvokeVoid("Fail")).Message);
    }

    /// <summary>
    /// Speed exists, but as a float that can't be read as an int, and WriteOnly has no getter. Both
    /// are reported just like a missing member.
    /// </summary>
    [Theory]
    [InlineData("Speed", "Failed to find member Speed in Derived")]
    [InlineData("Nothing", "Failed to find member Nothing in Derived")]
    [InlineData("WriteOnly", "Failed to find member WriteOnly in Derived")]
    public void Error_message_contains_the_name_of_the_unreadable_member(string name, string message) =>
        Assert.Equal(message, Assert.Throws<MissingMemberException>(() => new Derived().GetValue<int>(name)).Message);

    [Fact]
    public void Invalid_member_access_throws_an_exception()
    {
        Assert.Equal("Instance is null. Cannot infer type!",
            Assert.Throws<ArgumentException>(() => ((object)null!).GetValue<int>("x")).Message);
        // Unlike the property Speed, a field of the wrong type is found and then fails in the
        // cast.
        Assert.Throws<InvalidCastException>(() => new Derived().GetValue<int>("ratio"));
        // Count returns a number, so it doesn't match a call for a method without a result.
        Assert.Throws<MissingMemberException>(() => new Derived().InvokeVoid("Count"));
        Assert.ThrowsAny<Exception>(() => typeof(Derived).GetValue<int>("count"));
    }

    [Fact]
    public void Generated_accessor_is_preferred_to_reflection() => Assert.Equal(99, new Linked().GetValue<int>("Value"));

    private enum Mood
    {
        Calm,
        Happy,
    }

    public static class Accessors
    {
        /// <summary>
        /// The Empty parameters fill the argument slots a getter doesn't use. The result 99 differs
        /// from the 1 of the real property, which shows which of the two was called.
        /// </summary>
        [DelegateLinker("Value", typeof(RawDelegate<int, Empty, Empty, Empty, Empty>), typeof(Linked))]
        public static int ReadValue(object? instance, Empty a, Empty b, Empty c, Empty d) => 99;
    }

    public sealed class Linked
    {
        public int Value => 1;
    }

    private class Base
    {
        public int both = 1;
        public float Speed { get; set; }
        private protected bool Hidden { get; set; }
        public static int Total { get; set; }
    }

    private sealed class Derived : Base
    {
        public int count;
        public float ratio = 0.5f;
        public new string both => "property";
        public Mood Mood { get; set; }
        public Vector3 Place { get; set; }
        public string? Label { get; set; }
        public int WriteOnly { set => count = value; }
        public int Count() => count;
        public void Reset() => count = -1;
        public void Reset(int to) => count = to;
        public void Fail() => throw new InvalidOperationException("This is a test exception.");
        public string Join(string a, int b, bool c, Mood d) => $"{a}{b}{c}";
    }

    private struct Cell(int column)
    {
        /// <summary>
        /// The value on the right is the constructor parameter, whereas Twice reads the field and
        /// therefore sees later writes.
        /// </summary>
        public int column = column;
        public readonly int Twice => column * 2;
    }

    private sealed class Box<T>
    {
        public T? Content { get; set; }
    }
}
