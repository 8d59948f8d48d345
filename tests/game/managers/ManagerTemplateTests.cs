/*
 * Checks where ManagerManager.CreateManager gets a manager from: a copy of a template in an asset
 * bundle, the template itself, a variant of it, or a new component if no template fits. The test
 * fills two bundles, lists them in a ManagerManager resource, launches the game and asks for
 * Janitors, whose keys tell where they come from.
 */
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class ManagerTemplateTests
{
    [Fact]
    public void Manager_is_created_from_its_template_if_one_exists()
    {
        using var content = new BuiltGame();
        content.Builder.Bundle("janitor").AddTemplate("Janitor", () => Make(keys: 7));
        content.Builder.Bundle("others").AddTemplate("Janitor+mobile", () => Make(keys: 3));
        content.Builder.Resources.Add("Managers/ManagerManager",
            new ManagerManager { managerAssetBundles = [content.Map("janitor"), content.Map("others")] });
        content.Run<PackagedDataHandlerSupplier>();
        content.Launch();
        content.Game.StepFrames(3);

        Janitor own = Create(ManagerManager.CreateManager<Janitor>()),
            template = Create(ManagerManager.CreateManager<Janitor>("", instantiate: false));
        Assert.Equal((7, true, 7, false), (own.keys, own.Object.IsInActiveScene, template.keys, template.Object.IsInActiveScene));
        Assert.Equal(3, Create(ManagerManager.CreateManager<Janitor>(ManagerManager.MobileVariantName)).keys);
        // No template has this variant name, so the Janitor is a new one whose keys have the
        // default of 0.
        Assert.Equal(0, Create(ManagerManager.CreateManager<Janitor>("unknown")).keys);
        // Once the bundle is open, managers are created within the call.
        Assert.True(ManagerManager.CreateManager<Janitor>().IsCompletedSuccessfully);
        Assert.Empty(content.Game.Log);

        Janitor Create(Task<Janitor?> creation)
        {
            content.Game.StepFrames(5);
            // The frames above give the bundle time to open. Completion is checked first, because
            // waiting for an unfinished task would block the thread that steps the game.
            Assert.True(creation.IsCompletedSuccessfully);
            return creation.GetAwaiter().GetResult()!;
        }
    }

    private static Janitor Make(int keys)
    {
        var janitor = new SceneObject("Janitor").Add<Janitor>();
        janitor.keys = keys;
        return janitor;
    }

    private sealed class Janitor : Component
    {
        public int keys;
    }
}
