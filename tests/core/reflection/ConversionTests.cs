/*
 * Checks the type conversions and the reflection lookups that find types and methods. CanConvert
 * and Convert are stricter than IsCastableTo, which also accepts explicit operators and base
 * classes. The nested types at the end are the test data: Metres has explicit operators alone,
 * Derived merely inherits from Base, and MarkAttribute tags the methods to be found.
 */
using System;
using System.Linq;
using System.Reflection;
using Engine;
using QuenbyCore.Reflection;
using Xunit;

namespace QuenbyCore.Tests.Reflection;

public sealed class ConversionTests
{
    [Theory]
    [InlineData(typeof(Vector2), typeof(Vector3), true)]
    [InlineData(typeof(Vector3), typeof(Vector2), true)]
    [InlineData(typeof(Vector4), typeof(Vector3), true)]
    [InlineData(typeof(Vector4), typeof(Vector2), true)]
    [InlineData(typeof(Vector2Int), typeof(Vector2), true)]
    [InlineData(typeof(Vector2), typeof(Vector2Int), false)]
    [InlineData(typeof(Color32), typeof(Color), true)]
    [InlineData(typeof(Metres), typeof(float), false)]
    [InlineData(typeof(Derived), typeof(Base), false)]
    public void Implicit_type_conversions_are_recognised(Type from, Type to, bool expected)
    {
        Assert.Equal(expected, Conversion.CanConvert(from, to));
        // Asking again must give the same answer, even if the first one has been remembered.
        Assert.Equal(expected, Conversion.CanConvert(from, to));
    }

    /// <summary>
    /// Both operators are declared in Metres, so the cast from float is found only by looking at
    /// the target type as well. The built-in cast from float to int isn't recognised, nor is a cast
    /// down to a derived class.
    /// </summary>
    [Theory]
    [InlineData(typeof(Derived), typeof(Base), true)]
    [InlineData(typeof(Derived), typeof(object), true)]
    [InlineData(typeof(Metres), typeof(float), true)]
    [InlineData(typeof(float), typeof(Metres), true)]
    [InlineData(typeof(float), typeof(int), false)]
    [InlineData(typeof(Base), typeof(Derived), false)]
    public void Possible_type_casts_are_recognised(Type from, Type to, bool expected) =>
        Assert.Equal(expected, from.IsCastableTo(to));

    [Fact]
    public void Converting_a_text_to_a_number_is_rejected()
    {
        Assert.Equal(new Vector2(1f, 2f), Conversion.Convert<Vector2>(new Vector3(1f, 2f, 3f)));
        Assert.Null(Conversion.Convert<string>(null));
        // Text isn't parsed, so even "5" can't become a number.
        Assert.Equal("Can not convert value", Assert.Throws<InvalidCastException>(() => Conversion.Convert<int>("5")).Message);
        // The enum value is turned into its underlying number, which is 2 for MemberTypes.Event.
        Assert.Equal(2, ReflectionUtility.SpecializeTypeUnsafe<MemberTypes, int>(MemberTypes.Event));
    }

    [Fact]
    public void Type_is_found_by_its_qualified_name()
    {
        Assert.Equal(typeof(MethodKey), ReflectionUtility.GetType("QuenbyCore.Reflection.MethodKey"));
        Assert.Null(ReflectionUtility.GetType("Nowhere.Reflection.MethodKey"));
        // A malformed name must give null like an unknown one, not an exception from the type name
        // parser.
        Assert.Null(ReflectionUtility.GetType("a,b[[,"));
        Assert.Null(ReflectionUtility.GetType(""));
    }

    [Fact]
    public void Methods_are_found_by_their_attributes()
    {
        // The whole assembly is searched, so putting Mark on a public method anywhere else in it
        // would break this test. Without flags the private AlsoMarked isn't found.
        var found = typeof(ConversionTests).Assembly.GetMethodsWithAttribute<MarkAttribute>().Select(method => method.Name);
        Assert.Equal(["Marked"], found);
        var hidden = typeof(ConversionTests).Assembly.GetMethodsWithAttribute<MarkAttribute>(
            BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
        Assert.Equal(["AlsoMarked"], hidden.Select(method => method.Name));
    }

    [AttributeUsage(AttributeTargets.Method)]
    private sealed class MarkAttribute : Attribute;

    private class Base
    {
        [Mark]
        public static void Marked() => AlsoMarked();

        [Mark]
        private static void AlsoMarked()
        {
        }
    }

    private sealed class Derived : Base;

    private readonly struct Metres(float value)
    {
        public static explicit operator float(Metres metres) => metres.Value;
        public static explicit operator Metres(float value) => new(value);
        private float Value { get; } = value;
    }
}
