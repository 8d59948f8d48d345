/*
 * Checks that SwitchMockups reaches the IMockup components of an object and that one of them can
 * pass the call on to another object.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Effects;

public sealed class PrototypeTests
{
    [Fact]
    public void Prototype_machine_can_switch_on_another_one()
    {
        using var game = new SteppedGame();
        var (lever, lamp) = game.Build(static () => (new SceneObject("Lever").Add<Toy>(), new SceneObject("Lamp").Add<Toy>()));
        lever.next = lamp.Object;
        for (var i = 0; i < 5; i++) lever.Object.SwitchMockups(isOn: true);
        lamp.Object.SwitchMockups(isOn: true);
        // The lamp is switched five times through the lever and once directly, hence 6.
        Assert.Equal((5, 6), (lever.times, lamp.times));
    }

    private sealed class Toy : Component, IMockup
    {
        public SceneObject? next;
        public int times;

        public void Activate()
        {
            times++;
            // The lamp has no next object, so SwitchMockups must accept null and do nothing; that
            // also ends the chain.
            next.SwitchMockups(isOn: true);
        }

        public void Deactivate() => times--;
    }
}
