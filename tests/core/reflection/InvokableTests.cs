/*
 * Checks how members are found by the display names in their attributes, and how the declared
 * access limits their use. Thing and Other hold the attributed members, some of them deliberately
 * odd: a setter that is missing, an empty name, and two members sharing one name. Lookups of
 * variables throw if nothing is found, whereas the lookup of a method returns null.
 */
using System;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Xunit;

namespace QuenbyCore.Tests.Reflection;

public sealed class InvokableTests
{
    [Fact]
    public void Methods_and_properties_can_be_looked_up_by_their_display_names()
    {
        Assert.Equal("LocalPosition", InvokableAttribute.GetPropertyName(typeof(Thing), "Local Position"));
        // A field and a property share this display name, and the property wins.
        Assert.Equal("both", InvokableAttribute.GetPropertyName(typeof(Other), "Same"), ignoreCase: true);
        Assert.Equal(typeof(DayOfWeek), InvokableAttribute.GetEnumType(typeof(Thing), "Day"));
        Assert.Equal("Begin", InvokableMethodAttribute.GetMethodName(typeof(Thing), "Play"));
        // Display names are case-sensitive, for methods as for variables.
        Assert.Null(InvokableMethodAttribute.GetMethodName(typeof(Thing), "play"));
        Assert.Equal(
            "Invokable local position was not found on type " + typeof(Thing).FullName,
            Assert.Throws<InvokableNotFoundException>(() => InvokableAttribute.GetPropertyName(typeof(Thing), "local position")).Message);
        // The attribute of this member names a setter that doesn't exist.
        Assert.Throws<InvokableNotFoundException>(() => InvokableAttribute.GetInvokable(typeof(Thing), "Boast"));
    }

    [Theory]
    [InlineData("Local Scale", VariableAccess.Read, true)]
    [InlineData("Local Scale", VariableAccess.None, true)]
    [InlineData("Local Scale", VariableAccess.Write, false)]
    [InlineData("Local Scale", VariableAccess.ReadWrite, false)]
    [InlineData("Local Position", VariableAccess.ReadWrite, true)]
    public void Read_only_variable_cannot_be_written(string invokable, VariableAccess access, bool allowed)
    {
        // Asking for None succeeds on a read-only variable, and ReadWrite fails because one of its
        // two parts is missing. The message names the requested access, not the declared one.
        void Ask() => InvokableAttribute.AssertAccess(typeof(Thing), invokable, access);
        if (allowed) Ask();
        else Assert.EndsWith($"does not have {access} access", Assert.Throws<InvokableVariableAccessException>(Ask).Message);
    }

    [Fact]
    public void Variables_can_be_filtered_by_type_and_access_mode()
    {
        string[] Names(Type type, VariableAccess access) =>
            [.. InvokableAttribute.GetInvokables(typeof(Thing), type, access).Select(found => found.Name)];
        // The variables are Vector3, but they match because a Vector3 converts implicitly to
        // Vector2.
        Assert.Equal(["Local Position", "Local Scale"], Names(typeof(Vector2), VariableAccess.Read));
        // The base type Enum matches a variable of a concrete enum type.
        Assert.Equal(["Day"], Names(typeof(Enum), VariableAccess.ReadWrite));
        // Thing has five attributed variables, none of them a string. The three that remain are
        // those with both a usable name and the accessors they declare; Boast and Nameless drop
        // out.
        Assert.Equal(3, Names(typeof(string), VariableAccess.None).Length);
    }

    private sealed class Thing
    {
        [InvokableVariable(VariableAccess.ReadWrite, "Local Position")]
        public Vector3 LocalPosition { get; set; }

        [InvokableVariable(VariableAccess.Read, "Local Scale")]
        public Vector3 LocalScale { get; set; }

        /// <summary>
        /// The attribute promises write access, but the property has no setter, so looking it up
        /// must throw.
        /// </summary>
        [InvokableVariable(VariableAccess.ReadWrite, "Boast")]
        public int Boast => 1;

        [InvokableVariable(VariableAccess.ReadWrite, "")]
        public int Nameless { get; set; }

        [InvokableVariable(VariableAccess.ReadWrite, "Day")]
        public DayOfWeek day;

        [InvokableMethod("Play")]
        public void Begin() => day = DayOfWeek.Friday;
    }

    private sealed class Other
    {
        [InvokableVariable(VariableAccess.Read, "Same")]
        public int plain = 1;

        [InvokableVariable(VariableAccess.Read, "Same")]
        public int Both => plain;
    }
}
