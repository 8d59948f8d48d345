/*
 * Labels an object as one of three kinds of volume.
 */
using Engine;

public sealed class PostProcessVolumeType : Component
{
    public VolumeType volumeType;

    public enum VolumeType
    {
        MainGlobal = 0,
        FrontGlobal = 1,
        NonGlobal = 2,
    }
}
