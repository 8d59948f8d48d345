using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class LifeTests
{
    [Fact]
    public void A_component_lives_through_its_callbacks_in_order()
    {
        using var game = new SteppedGame();
        var diary = new SceneObject("Hero").Add<Diary>();
        game.StepFrames(1);
        diary.Enabled = false;
        diary.Object.Destroy();
        Assert.False(diary.Exists());
        game.StepFrames(1);
        Assert.Equal(["created", "enabled", "start", "step", "frame", "after", "disabled", "destroyed"], diary.Lines);
    }

    private sealed class Diary : Component
    {
        public List<string> Lines { get; } = [];
        protected internal override void OnCreated() => Lines.Add("created");
        protected internal override void OnEnabled() => Lines.Add("enabled");
        protected internal override void OnStart() => Lines.Add("start");
        protected internal override void OnPhysicsStep() => Lines.Add("step");
        protected internal override void OnFrame() => Lines.Add("frame");
        protected internal override void OnAfterFrame() => Lines.Add("after");
        protected internal override void OnDisabled() => Lines.Add("disabled");
        protected internal override void OnDestroyed() => Lines.Add("destroyed");
    }
}
