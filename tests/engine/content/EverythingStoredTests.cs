/*
 * Stores an entry for each concrete component and asset type that TypeLookup.Own lists outside
 * this test assembly, then opens the bundle and rebuilds it from copies of its content. A stored
 * value that reading or copying alters makes the second file differ from the first, so no
 * comparison per type is needed.
 */
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class EverythingStoredTests
{
    [Fact]
    public async Task Every_component_and_asset_can_be_stored_and_comes_back_the_same()
    {
        using var game = new SteppedGame();
        var builder = new ContentBuilder();
        var bundle = builder.Bundle("everything");
        foreach (var type in TypeLookup.Own.Where(type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.Assembly != typeof(EverythingStoredTests).Assembly))
        {
            // Transforms are created together with their scene object, so they must be caught
            // before the general component case.
            if (typeof(Transform).IsAssignableFrom(type)) bundle.AddTemplate(type.FullName!, () => new SceneObject(type.FullName!, type));
            else if (typeof(Component).IsAssignableFrom(type)) bundle.AddTemplate(type.FullName!, () => new SceneObject(type.FullName!).Add(type));
            else if (typeof(DataAsset).IsAssignableFrom(type)) bundle.Add(type.FullName!, DataAsset.Create(type));
        }

        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        var opening = PackagedData.OpenBundle("AssetBundles/everything");
        game.StepFrames(1);
        var stored = (await opening)!;
        var file = Path.Combine(game.Host.DataFolder, "AssetBundles/everything");
        // Has to be read before the second write replaces the file at this path.
        var before = File.ReadAllBytes(file);

        var again = new ContentBuilder();
        foreach (var asset in stored.GetAll<EngineObject>())
        {
            if (asset is SceneObject template) again.Bundle("everything").AddTemplate(asset.Name, () => template.Copy());
            else again.Bundle("everything").Add(asset.Name, asset.Copy());
        }

        again.Write(game.Host.DataFolder);
        Assert.Equal(before, File.ReadAllBytes(file));
        // A message logged at any step also fails the test, even if the bytes match.
        Assert.Empty(game.Log);
    }
}
