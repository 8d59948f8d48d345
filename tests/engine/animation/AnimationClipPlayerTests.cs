/*
 * Checks where a ClipPlayer leaves its object after one frame of a given length. The clip rises
 * from 0 to 1 in one second with linear blending, so the height equals the clip time. For example,
 * speed -2 from time 1 gives 1 - 2 × 0.25 = 0.5, and a looping clip wraps 1.25 to 0.25.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class AnimationClipPlayerTests
{
    [Theory]
    [InlineData(false, 1f, 0f, 0.75f, 0.75f, true)]
    [InlineData(false, 1f, 0.5f, 0.75f, 1f, false)]
    [InlineData(false, -2f, 1f, 0.25f, 0.5f, true)]
    [InlineData(false, -2f, 1f, 0.75f, 0f, false)]
    [InlineData(true, 1f, 0.5f, 0.75f, 0.25f, true)]
    [InlineData(true, -1f, 0f, 0.25f, 0.75f, true)]
    public void Animation_clip_plays_from_the_given_time_at_the_given_speed(bool loops, float speed, float time, float step, float height,
        bool plays)
    {
        using var game = new SteppedGame();
        var clip = new AnimationClip("Rise", 1f,
            loops) { tracks = { new TransformTrack { blend = KeyBlend.Linear,
                positions = [new VectorKey(0f, default), new VectorKey(1f, Vector3.Up)] } } };
        var holder = new SceneObject("Lift");
        // Keeps the player inactive until its clip entry is in place.
        holder.SetActive(false);
        var player = holder.Add<ClipPlayer>();
        player.clips.Add(new ClipPlayerEntry { clip = clip, speed = speed, time = time });
        holder.SetActive(true);
        game.StepFrames(1, step);
        Assert.Equal(height, holder.Transform.LocalPosition.y, 3);
        Assert.Equal(plays, player.IsPlaying);
        // A clip that has ended rewinds its time to 0, though the object keeps the final height.
        if (!plays) Assert.Equal(0f, player.clips[0].time);
    }
}
