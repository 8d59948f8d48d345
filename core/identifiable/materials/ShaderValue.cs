/*
 * Carries one shader value together with its property ID and type, so that different kinds of
 * values can be recorded, applied and saved in the same way. Get and GetGlobal read a value from a
 * material or the global shader state, and Set and SetGlobal put it back there. Write and Read
 * convert it to and from save data and must agree on the order and size of what they handle. Type
 * selects the branch in each of these methods, so a new type needs a case in all six.
 */
using Engine;
using QuenbyCore.Reference;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>The value of one shader property, of a material or global.</summary>
public readonly struct ShaderValue
{
    /// <summary>
    /// The public constructors go through this one, so the type always matches the one value
    /// property they fill; the others keep their defaults.
    /// </summary>
    private ShaderValue(int nameID, ShaderValueType type)
    {
        NameID = nameID;
        Type = type;
    }

    public ShaderValue(int nameID, Color value) : this(nameID, ShaderValueType.Color) => Color = value;
    /// <summary>
    /// The static type of the argument picks the constructor: 1f makes a Float, but 1 makes an Int,
    /// which is then applied with SetInt.
    /// </summary>
    public ShaderValue(int nameID, float value) : this(nameID, ShaderValueType.Float) => Float = value;
    public ShaderValue(int nameID, int value) : this(nameID, ShaderValueType.Int) => Int = value;
    public ShaderValue(int nameID, Matrix4x4 value) : this(nameID, ShaderValueType.Matrix) => Matrix = value;
    public ShaderValue(int nameID, Texture? value) : this(nameID, ShaderValueType.Texture) => Texture = value;
    public ShaderValue(int nameID, Vector4 value) : this(nameID, ShaderValueType.Vector) => Vector = value;

    /// <summary>Stable hash of the property's name, as stored in save games.</summary>
    public int NameID { get; }

    /// <summary>Determines which of the value properties is valid.</summary>
    public ShaderValueType Type { get; }

    public Color Color { get; }
    public float Float { get; }
    public int Int { get; }
    public Matrix4x4 Matrix { get; }
    public Texture? Texture { get; }
    public Vector4 Vector { get; }

    /// <summary>
    /// An unknown type gives the default struct. Its Type is Color, because that is number 0, so it
    /// can be recognized only by its NameID of 0.
    /// </summary>
    public static ShaderValue Get(Material material, int hash, ShaderValueType type) => type switch
    {
        ShaderValueType.Color => new ShaderValue(hash, material.GetColor(hash)),
        ShaderValueType.Float => new ShaderValue(hash, material.GetFloat(hash)),
        ShaderValueType.Int => new ShaderValue(hash, material.GetInt(hash)),
        ShaderValueType.Matrix => new ShaderValue(hash, material.GetMatrix(hash)),
        ShaderValueType.Texture => new ShaderValue(hash, material.GetTexture(hash)),
        ShaderValueType.Vector => new ShaderValue(hash, material.GetVector(hash)),
        _ => default,
    };

    public static ShaderValue GetGlobal(int hash, ShaderValueType type) => type switch
    {
        ShaderValueType.Color => new ShaderValue(hash, ShaderGlobals.GetColor(hash)),
        ShaderValueType.Float => new ShaderValue(hash, ShaderGlobals.GetFloat(hash)),
        ShaderValueType.Int => new ShaderValue(hash, ShaderGlobals.GetInt(hash)),
        ShaderValueType.Matrix => new ShaderValue(hash, ShaderGlobals.GetMatrix(hash)),
        ShaderValueType.Texture => new ShaderValue(hash, ShaderGlobals.GetTexture(hash)),
        ShaderValueType.Vector => new ShaderValue(hash, ShaderGlobals.GetVector(hash)),
        _ => default,
    };

    public void Set(Material material)
    {
        switch (Type)
        {
            case ShaderValueType.Color: material.SetColor(NameID, Color); break;
            case ShaderValueType.Float: material.SetFloat(NameID, Float); break;
            case ShaderValueType.Int: material.SetInt(NameID, Int); break;
            case ShaderValueType.Matrix: material.SetMatrix(NameID, Matrix); break;
            case ShaderValueType.Texture: material.SetTexture(NameID, Texture); break;
            case ShaderValueType.Vector: material.SetVector(NameID, Vector); break;
        }
    }

    public void SetGlobal()
    {
        switch (Type)
        {
            case ShaderValueType.Color: ShaderGlobals.SetColor(NameID, Color); break;
            case ShaderValueType.Float: ShaderGlobals.SetFloat(NameID, Float); break;
            case ShaderValueType.Int: ShaderGlobals.SetInt(NameID, Int); break;
            case ShaderValueType.Matrix: ShaderGlobals.SetMatrix(NameID, Matrix); break;
            case ShaderValueType.Texture: ShaderGlobals.SetTexture(NameID, Texture); break;
            case ShaderValueType.Vector: ShaderGlobals.SetVector(NameID, Vector); break;
        }
    }

    /// <summary>
    /// Writes the type first, because Read needs it to know which value follows the property ID. A
    /// float, for example, is stored as 1, the ID and the number.
    /// </summary>
    public void Write(IWriter writer)
    {
        writer.WriteByte((int)Type);
        writer.Write(NameID);
        switch (Type)
        {
            case ShaderValueType.Color: writer.Write(Color); break;
            case ShaderValueType.Float: writer.Write(Float); break;
            case ShaderValueType.Int: writer.Write(Int); break;
            case ShaderValueType.Matrix: writer.Write(Matrix); break;
            // A texture is saved as its ID from ReferenceManager instead of its content. Read
            // takes the ID back as a signed byte, so changing the size here would shift everything
            // that follows in the save.
            case ShaderValueType.Texture: writer.Write(Texture.Exists() ? ReferenceManager.GetId(Texture) : (sbyte)0); break;
            case ShaderValueType.Vector: writer.Write(Vector); break;
        }
    }

    public static ShaderValue Read(IReader reader)
    {
        // The cast accepts any byte. Numbers without a case below end in the default value, which
        // BaseMaterial.SetState detects by its NameID.
        var type = (ShaderValueType)reader.ReadByte();
        // Has to be read before the switch, since it comes before the value in the save for every
        // type.
        var id = reader.ReadInt32();
        return type switch
        {
            ShaderValueType.Color => new ShaderValue(id, reader.ReadColor()),
            ShaderValueType.Float => new ShaderValue(id, reader.ReadSingle()),
            ShaderValueType.Int => new ShaderValue(id, reader.ReadInt32()),
            ShaderValueType.Matrix => new ShaderValue(id, reader.ReadMatrix()),
            // An ID of 0 means that the texture was removed, which isn't an error.
            ShaderValueType.Texture =>
                new ShaderValue(id, reader.ReadSByte() is var texture && texture != 0 ? ReferenceManager.GetTexture(texture) : null),
            ShaderValueType.Vector => new ShaderValue(id, reader.ReadVector4()),
            _ => default,
        };
    }
}
