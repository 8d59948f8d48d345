/*
 * Controls a timeline's playback, position and modes; its duration, state and asset can only be
 * read here.
 */
using Engine;

namespace QuenbyCore.Identifiable;

public interface IControlledTimelineDirector
{
    double Duration { get; }
    DirectorWrap WrapMode { get; set; }
    Timeline? Asset { get; }
    DirectorState State { get; }
    double Time { get; set; }
    DirectorClock UpdateMethod { get; set; }
    void Play();
    void Pause();
    void Resume();
    void Stop();
}
