/*
 * Checks text helpers, JSON conversion of dictionaries, delegate targets and the discovery of
 * inspector buttons. Most cases call a helper directly and compare its result. Only the delegate
 * check needs a running game, because its target is a scene object that gets destroyed.
 */
using System;
using System.Collections.Generic;
using System.Text;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class StringTests
{
    /// <summary>
    /// A word starts at a capital that follows a small letter or a digit. A run of capitals stays
    /// in one word, so XMLReader gives xmlreader, and a leading underscore is dropped.
    /// </summary>
    [Theory]
    [InlineData("hello world", "helloWorld", "HelloWorld", "hello_world")]
    [InlineData("HelloWorld", "helloWorld", "HelloWorld", "hello_world")]
    [InlineData("_private", "private", "Private", "private")]
    [InlineData("XMLReader", "xmlreader", "Xmlreader", "xmlreader")]
    [InlineData("myXMLReader", "myXmlreader", "MyXmlreader", "my_xmlreader")]
    [InlineData("vector3Value", "vector3Value", "Vector3Value", "vector3_value")]
    [InlineData("", "", "", "")]
    [InlineData(null, null, null, null)]
    public void Name_is_converted_to_camel_case_Pascal_case_and_snake_case(
        string? name, string? camel, string? pascal, string? separated) =>
        Assert.Equal((camel, pascal, separated), (name.ToCamelCase(), name.ToPascalCase(), name.ToSeparatedLower("_")));

    [Fact]
    public void Text_can_be_capitalised_and_indented()
    {
        Assert.Equal("3D model", "3d model".Capitalize());
        Assert.Equal("hello World", "helloWorld".ToSeparated(" "));
        Assert.True("xabcx".ContainsNoCase("ABC"));
        Assert.False(((string?)null).ContainsNoCase("a"));
        // Each level of indentation adds two spaces, so three levels give six.
        Assert.Equal("      x", new StringBuilder().AppendIndented(3, "x").ToString());
    }

    [Fact]
    public void Dictionary_is_unchanged_after_conversion_to_JSON_and_back()
    {
        var ages = new Dictionary<string, int> { ["Ada"] = 36, ["Bo"] = 7 };
        Assert.Equal(ages, QuenbyJsonUtility.FromJson<string, int>(QuenbyJsonUtility.ToJson(ages)));
        using var game = new SteppedGame();
        var thing = new SceneObject("Thing");
        Action bound = thing.Destroy;
        Assert.True(bound.HasValidTarget());
        // The call destroys the delegate's own target. The delegate still holds the reference, yet
        // the target must count as invalid at once, without a frame step.
        bound();
        Assert.False(bound.HasValidTarget());
    }

    [Fact]
    public void Methods_marked_as_inspector_buttons_are_found()
    {
        var found = InspectorButtonAttribute.GetInspectorButtonMethods(typeof(Door));
        Assert.Equal(2, found.Length);
        // Without arguments the attribute takes its caption from the method name. With two, the
        // description comes first and the caption second.
        Assert.Equal(new InspectorButtonAttribute.ButtonContent("Open", "Door.Open"), found[0].Attribute.GetButtonContent(found[0].Method));
        Assert.Equal(("Slam", "Loud"), (found[1].Attribute.GetButtonContent(found[1].Method).Caption, found[1].Attribute.Description));
        Assert.True(PlayTime.Default.IsSatisfied(false) && !PlayTime.Runtime.IsSatisfied(false));
    }

    private sealed class Door
    {
        /// <summary>
        /// Two attributes on one method give two buttons, and the search must also find private
        /// static methods.
        /// </summary>
        [InspectorButton]
        [InspectorButton("Loud", "Slam")]
        private static void Open()
        {
        }
    }
}
