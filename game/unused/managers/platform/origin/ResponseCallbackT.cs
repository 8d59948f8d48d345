namespace QuenbyCore.Platforms;

/// <summary>Receives a response, possibly on another thread.</summary>
public delegate void ResponseCallbackT<in T>(T response, OriginErrorT err);
