public partial class CameraTarget
{
    /// <summary>Several arrays that are read as one.</summary>
    public readonly struct CombinedArray<T>(params T[][] arrays)
    {
        private readonly T[][] arrays = arrays;

        public int Length { get; } = CountAll(arrays);

        /// <summary>Returns an element as if all arrays were joined, or the default value if the index is too large.</summary>
        public T? this[int index]
        {
            get
            {
                foreach (var array in arrays)
                {
                    if (index < array.Length) return array[index];
                    index -= array.Length;
                }

                return default;
            }
        }

        private static int CountAll(T[][] arrays)
        {
            var count = 0;
            foreach (var array in arrays) count += array.Length;
            return count;
        }
    }
}
