using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class InputBenchmarks : IBenchmarks
{
    public void Run(Report report)
    {
        var host = new SteppedHost();
        GameLoop.Begin(host);
        var actions = new Forty();
        var pad = host.FakeInput.Attach();
        host.FakeInput.Attach();
        GameLoop.Advance(1.0 / 60.0);
        var side = 1f;
        var sum = 0f;
        report.Bytes("polling and reading 40 actions", () =>
        {
            side = -side;
            host.FakeInput.Set(pad, DeviceControl.LeftStickX, side);
            if (side > 0f) host.FakeInput.Press(Key.Space);
            else host.FakeInput.Release(Key.Space);
            InputDevices.Poll();
            foreach (var action in actions.Actions)
                if (action.WasPressed || action.IsHeld) sum += action.Value;
        });
    }

    private sealed class Forty : ActionSet
    {
        public Forty()
        {
            for (var i = 0; i < 40; i++)
            {
                var action = CreateAction($"ACTION_{i}");
                action.AddDefault(DeviceControl.LeftStickUp + i % 22);
                action.AddDefault(DeviceControl.Action1);
                action.AddDefault(Key.A + i % 26);
                action.AddDefault(Key.Space);
            }
        }
    }
}
