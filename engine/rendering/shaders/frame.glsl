// What every shader can see: the picture's values, and where the present thing stands.
// "FrameValues" in C# has the same fields in the same order.
layout(std140) uniform Frame
{
    mat4 _ViewProjection;
    mat4 _View;
    mat4 _Projection;
    mat4 _CameraToWorld;
    vec4 _Eye;    // place; w is 1 for an orthographic view
    vec4 _Ahead;  // direction of view
    vec4 _Size;   // width, height, and one divided by each
    vec4 _Time;   // game time, unscaled time, length of the frame; w says how much smaller card shows its grain
    vec4 _Fog;    // on, start, end, one divided by what lies between
    vec4 _Depth;  // turns stored depths into distances: (x + y d) / (z + w d)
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

// Where the matrices of this draw begin: its things', then its bones'.
layout(location = 8) in vec2 first;

// Three rows a matrix: first all things in drawing order, then the bones.
uniform samplerBuffer _Instances;

struct Placement
{
    vec4 x, y, z;
};

Placement matrixAt(int index)
{
    return Placement(texelFetch(_Instances, index * 3), texelFetch(_Instances, index * 3 + 1), texelFetch(_Instances, index * 3 + 2));
}

// The way from the mesh to the world, for this vertex.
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

// Normals stay upright on unevenly scaled and on mirrored things.
vec3 normalToWorld(Placement place, vec3 n)
{
    vec3 yz = cross(place.y.xyz, place.z.xyz);
    vec3 result = vec3(dot(yz, n), dot(cross(place.z.xyz, place.x.xyz), n), dot(cross(place.x.xyz, place.y.xyz), n));
    // Squeezed flat, a thing still has two sides.
    return normalize(dot(place.x.xyz, yz) < 0.0 ? -result : result);
}

#else

layout(location = 0) out vec4 pixel;

#endif
