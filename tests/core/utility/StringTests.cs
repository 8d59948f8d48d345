using System.Text;
using QuenbyCore.Utility;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class StringTests
{
    [Theory]
    [InlineData("hello world", "helloWorld", "HelloWorld", "hello_world")]
    [InlineData("HelloWorld", "helloWorld", "HelloWorld", "hello_world")]
    [InlineData("_private", "private", "Private", "private")]
    [InlineData("XMLReader", "xmlreader", "Xmlreader", "xmlreader")]
    [InlineData("myXMLReader", "myXmlreader", "MyXmlreader", "my_xmlreader")]
    [InlineData("vector3Value", "vector3Value", "Vector3Value", "vector3_value")]
    [InlineData("", "", "", "")]
    [InlineData(null, null, null, null)]
    public void Names_change_their_style(string? name, string? camel, string? pascal, string? separated) =>
        Assert.Equal((camel, pascal, separated), (name.ToCamelCase(), name.ToPascalCase(), name.ToSeparatedLower("_")));

    [Fact]
    public void Texts_are_capitalised_searched_and_indented()
    {
        Assert.Equal("3D model", "3d model".Capitalize());
        Assert.Equal("hello World", "helloWorld".ToSeparated(" "));
        Assert.True("xabcx".ContainsNoCase("ABC"));
        Assert.False(((string?)null).ContainsNoCase("a"));
        Assert.Equal("      x", new StringBuilder().AppendIndented(3, "x").ToString());
    }
}
