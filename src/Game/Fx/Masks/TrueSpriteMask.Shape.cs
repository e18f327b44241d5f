/*
 * Keeps the mask's type, size, pivot and picture in step with the sprite view or mesh view that
 * draws them with maskMaterial. Before OnCreate sets owner, the setters only store their values.
 * After it they make sure that applyType has run, which swaps the renderer and drops pictures that
 * the type can't use; OnStart runs it if no setter has. Until then isTypeApplyed is false, and
 * updateMask and updateSprites do nothing.
 */
namespace Lirra.Game;

// The shape that a mask draws.
public sealed partial class TrueSpriteMask
{
    Type _type;
    Vector2 _size = new(100), _pivot = new(0.5f);
    Sprite? _sprite;
    Texture? _texture;
    SpriteView? spriteRenderer;
    MeshView? meshRenderer;
    bool isTypeApplyed;

    [Authored]
    public Type type
    {
        get => _type;
        set
        {
            // The type starts as Rectangle, so setting that same value must still get through
            // until it has been applied once.
            if (_type == value && isTypeApplyed)
                return;
            _type = value;
            if (IsCreated)
                applyType();
        }
    }

    bool IsCreated => owner != null;

    bool HasQuad => _type is Type.Rectangle or Type.Texture;

    /// <summary>Width and height; can be set for rectangles and textures.</summary>
    [Authored]
    public Vector2 size
    {
        get => _type switch
        {
            Type.Rectangle or Type.Texture => _size,
            Type.Sprite or Type.CustomMesh when ShapeBounds is { } bounds => new(bounds.Size.X, bounds.Size.Y),
            _ => default,
        };
        set
        {
            // Kept even if the type has no quad and a warning follows: the getter ignores it for
            // such types, but a later change to Rectangle or Texture builds the quad from it.
            _size = value;
            ChangeQuad("Size");
        }
    }

    /// <summary>The point of the shape on the object's place, as shares of its size.</summary>
    [Authored]
    public Vector2 pivot
    {
        // For sprites and meshes it is worked back from the bounds: from -1 to 3 the width is 4
        // and the share 1 / 4 = 0.25.
        get => _type switch
        {
            Type.Rectangle or Type.Texture => _pivot,
            Type.Sprite or Type.CustomMesh when ShapeBounds is { } bounds => new(-bounds.Min.X / bounds.Size.X, -bounds.Min.Y / bounds.Size.Y),
            _ => default,
        };
        set
        {
            _pivot = value;
            ChangeQuad("Pivot");
        }
    }

    Bounds? ShapeBounds => _type == Type.Sprite ? spriteRenderer?.Sprite?.Bounds : meshRenderer?.Mesh?.Bounds;

    [Authored]
    public Sprite? sprite
    {
        get => _sprite;
        set
        {
            if (!IsCreated)
            {
                _sprite = value;
                return;
            }
            ApplyOnce();
            if (_type != Type.Sprite)
            {
                Warn("Sprite");
                return;
            }
            _sprite = value;
            spriteRenderer!.Sprite = value;
        }
    }

    [Authored]
    public Texture? texture
    {
        get => _texture;
        set
        {
            if (!IsCreated)
            {
                // Taken for any type here; applyType later drops it unless the type is Texture or
                // CustomMesh.
                _texture = value;
                return;
            }
            ApplyOnce();
            if (_type is not (Type.Texture or Type.CustomMesh))
            {
                Warn("Texture");
                return;
            }
            _texture = value;
            maskMaterial.Texture = value;
        }
    }

    void Warn(string what) => Log.Warning($"{what} change not supported on mask type: {_type}");

    void ApplyOnce()
    {
        if (!isTypeApplyed)
            applyType();
    }

    void ChangeQuad(string what)
    {
        // While a template is being filled, the type may still come.
        if (!IsCreated)
            return;
        ApplyOnce();
        if (HasQuad)
            BuildQuad();
        else
            Warn(what);
    }

    /// <summary>
    /// OnCreate runs it so that applyType reuses views already on the object instead of adding
    /// second ones.
    /// </summary>
    void FindRenderer()
    {
        spriteRenderer = Get<SpriteView>();
        meshRenderer = Get<MeshView>();
    }

    /// <summary>The mask's own picture.</summary>
    public Renderer? getRenderer() => getRenderer(Object);

    void ShowShape(bool visible)
    {
        if (spriteRenderer.Exists())
            spriteRenderer.Enabled = visible;
        if (meshRenderer.Exists())
            meshRenderer.Enabled = visible;
    }

    void applyType()
    {
        isTypeApplyed = true;
        switch (_type)
        {
            case Type.Rectangle:
                (_texture, _sprite) = (null, null);
                TakeMesh();
                BuildQuad();
                break;
            case Type.Sprite:
                _texture = null;
                Remove(ref meshRenderer);
                spriteRenderer ??= Object.Add<SpriteView>();
                (spriteRenderer.Material, spriteRenderer.Sprite) = (maskMaterial, _sprite);
                break;
            case Type.Texture:
                _sprite = null;
                TakeMesh();
                BuildQuad();
                break;
            case Type.CustomMesh:
                _sprite = null;
                TakeMesh();
                break;
            case Type.None:
                (_texture, _sprite) = (null, null);
                Remove(ref spriteRenderer);
                Remove(ref meshRenderer);
                break;
        }
        // Comes after the cases, since some of them clear _texture: a type without one so takes
        // the old picture off the material as well.
        maskMaterial.Texture = _texture;
    }

    void TakeMesh()
    {
        Remove(ref spriteRenderer);
        // A mesh view that was already on the object keeps its sorting layer and order; only one
        // added here gets them set.
        if (meshRenderer == null)
        {
            meshRenderer = Object.Add<MeshView>();
            // An outermost mask comes before everything that it may cut. Where an inner one comes is up to its author.
            if (getParentMask(Object) == null)
                (meshRenderer.SortingLayer, meshRenderer.Order) = ("Background", short.MinValue);
        }
        meshRenderer.Material = maskMaterial;
    }

    static void Remove<T>(ref T? renderer) where T : Renderer
    {
        if (renderer.Exists())
        {
            renderer.Enabled = false;
            renderer.Destroy();
        }
        // Cleared even if the renderer was already gone, so that the null checks in TakeMesh and
        // applyType add a new one.
        renderer = null;
    }

    void BuildQuad()
    {
        if (meshRenderer == null)
            return;
        // Puts the pivot at the object's origin: size 100 and pivot 0.25 reach from -25 to 75. The
        // corners run from (low.X, high.Y) around the edge, and a mesh already there is refilled,
        // not replaced.
        var (low, high) = (-_pivot * _size, (Vector2.One - _pivot) * _size);
        var mesh = meshRenderer.Mesh ??= new() { Name = "RectMesh OWNER_ID:" + instanceId };
        mesh.Set([new(low.X, high.Y, 0), new(high, 0), new(high.X, low.Y, 0), new(low, 0)], [new(0, 1), new(1, 1), new(1, 0), new(0, 0)], [], [0, 1, 2, 2, 3, 0]);
    }
}
