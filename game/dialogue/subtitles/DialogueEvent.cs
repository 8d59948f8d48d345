/// <summary>
/// Timed events in subtitle files, such as beats of the music. The files contain the names; levels and saves contain the numeric values.
/// </summary>
public enum DialogueEvent
{
    ToothFall = 0,
    PlagueThrow = 1,
    ClockworkMusicEvent = 2,
    EarTree = 3,
    SpiderQueenEvent = 4,
    ClockworkChorusEvent = 5,
    ClockworkXylophoneEvent = 6,
    SpiderQueenEventSpecial = 7,
    ClockworkMusicEvent_BigBeat = 8,
    ClockworkMusicEvent_HalfTime = 9,
    Filament = 10,
    HubCutsceneEvent = 11,
    HubRainDrop = 12,
    TentacleBeat = 13,
    PathwayLightning = 14,
    SpiderlingEvent = 15,
    RatEvent = 16,
    ToothEvent = 17,
    SpiderlingEventHalfTime = 18,
    FearofLossEvent = 19,
    HubBigEvent = 20,
    PathwayEvent = 21,
    MenuEvent = 22,
    MenuVocalBreak = 23,
    ZevezozIzivaEvent = 24,
    MenuHalfTimeEvent = 25,
    FearofLossStomp = 26,
    SpiderQueenCutsceneEvent = 27,
}
