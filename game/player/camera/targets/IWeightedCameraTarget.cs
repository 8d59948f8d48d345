/// <summary>A camera target that is blended with others by its weight; see <see cref="CombinedCameraTarget"/>.</summary>
public interface IWeightedCameraTarget : ICameraTarget
{
    float Weight { get; }
}
