using System.Collections.Generic;
using System.Linq;
using Xunit;

namespace Engine.Tests;

public sealed class TypeLookupTests
{
    [Theory]
    [InlineData("Engine.SceneObject, Engine", typeof(SceneObject))]
    [InlineData("Engine.SceneObject, Engine, Version=9.9.9.9, Culture=neutral, PublicKeyToken=null", typeof(SceneObject))]
    [InlineData("Engine.Tests.TypeLookupTests+Box`1[[System.Int32, System.Private.CoreLib]], Engine.Tests", typeof(Box<int>))]
    [InlineData("Engine.NoSuchThing, Engine", null)]
    [InlineData("Engine.SceneObject, NoSuchModule", null)]
    [InlineData("[[,", null)]
    [InlineData("", null)]
    public void Type_is_found_by_its_qualified_name(string name, System.Type? type) => Assert.Equal(type, TypeLookup.Find(name));

    [Fact]
    public void Type_lookup_finds_types_in_every_module_of_the_game()
    {
        var modules = TypeLookup.Own.Select(type => type.Assembly.GetName().Name).Distinct().ToList();
        Assert.Contains("Engine", modules);
        Assert.Contains("Engine.Tests", modules);
        // The tests contain no reference to this assembly, but it must be found.
        Assert.Contains("Vimbrel.Content", modules);
        Assert.DoesNotContain(modules, name => name!.StartsWith("System", System.StringComparison.Ordinal)
            || name.StartsWith("xunit", System.StringComparison.Ordinal));
    }

    private sealed class Box<T> : List<T>;
}
