// Values and functions for all shaders: the current image, and the position of the current object.
// This block must have the same fields in the same order as "FrameValues" in C#.
layout(std140) uniform Frame
{
    mat4 _ViewProjection;
    mat4 _View;
    mat4 _Projection;
    mat4 _CameraToWorld;
    vec4 _Eye;    // position of the camera; w is 1 for an orthographic view
    vec4 _Ahead;  // direction in which the camera looks
    vec4 _Size;   // width and height in pixels, 1 / width, 1 / height
    vec4 _Time;   // game time, unscaled time and duration of the frame in seconds; w is the mipmap level for the grain of card
    vec4 _Fog;    // whether fog is on (1 or 0), start, end, 1 / (end - start)
    vec4 _Depth;  // converts a stored depth d to a distance: (x + y d) / (z + w d)
};

#ifdef VERTEX

layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 color;
layout(location = 4) in vec2 uv2;
layout(location = 5) in vec4 tangent;
layout(location = 6) in vec4 bones;
layout(location = 7) in vec4 weights;

// Indices of the first object matrix (x) and the first bone matrix (y) of this draw call.
layout(location = 8) in vec2 first;

// Matrices with three texels each, one per row. The matrices of all objects in drawing order are followed by those of the bones.
uniform samplerBuffer _Instances;

struct Placement
{
    vec4 x, y, z;
};

Placement matrixAt(int index)
{
    return Placement(texelFetch(_Instances, index * 3), texelFetch(_Instances, index * 3 + 1), texelFetch(_Instances, index * 3 + 2));
}

// Returns the matrix that transforms this vertex from mesh space to world space.
Placement placement()
{
#ifdef SKINNED
    Placement a = matrixAt(int(first.y + bones.x)), b = matrixAt(int(first.y + bones.y));
    Placement c = matrixAt(int(first.y + bones.z)), d = matrixAt(int(first.y + bones.w));
    return Placement(
        a.x * weights.x + b.x * weights.y + c.x * weights.z + d.x * weights.w,
        a.y * weights.x + b.y * weights.y + c.y * weights.z + d.y * weights.w,
        a.z * weights.x + b.z * weights.y + c.z * weights.z + d.z * weights.w);
#else
    return matrixAt(int(first.x) + gl_InstanceID);
#endif
}

vec3 toWorld(Placement place, vec3 point)
{
    vec4 p = vec4(point, 1.0);
    return vec3(dot(place.x, p), dot(place.y, p), dot(place.z, p));
}

// Transforms a normal to world space. Also works for unevenly scaled and for mirrored objects.
vec3 normalToWorld(Placement place, vec3 n)
{
    vec3 yz = cross(place.y.xyz, place.z.xyz);
    vec3 result = vec3(dot(yz, n), dot(cross(place.z.xyz, place.x.xyz), n), dot(cross(place.x.xyz, place.y.xyz), n));
    // The determinant is negative for mirrored objects. sign() can't be used, because it returns 0 for an object that is scaled flat.
    return normalize(dot(place.x.xyz, yz) < 0.0 ? -result : result);
}

#else

layout(location = 0) out vec4 pixel;

#endif
