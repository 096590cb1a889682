using System.Numerics;

namespace engine;

/// <summary>
/// A node of the scene graph: a name, a transform and components. Children move with it, and are deactivated and destroyed with
/// it. World units; x points right, y up.
/// </summary>
public sealed class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _isActive = true;

    internal SceneObject(string name, Scene scene, SceneObject? parent)
    {
        Name = name;
        Scene = scene;
        Parent = parent;
        ObjectDisposedException.ThrowIf(parent is null ? !scene.IsLoaded : parent.IsDestroyed, this);
        AddToParent();
    }

    public string Name { get; set; }
    public Scene Scene { get; private set; }
    public Stage Stage => Scene.Stage;
    public SceneObject? Parent { get; }
    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Component> Components => _components;
    public bool IsDestroyed { get; private set; }

    /// <summary>Position relative to the parent. z only breaks ties in the drawing order; there is no perspective.</summary>
    public Vector3 LocalPosition
    {
        get;
        set
        {
            // Catches NaN, usually from normalizing a zero vector, before it spreads to other objects.
            if (!float.IsFinite(value.X + value.Y + value.Z)) throw new ArgumentException($"'{Name}' cannot have the position {value}.");
            field = value;
        }
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float LocalAngle { get; set; }
    public Vector2 LocalScale { get; set; } = Vector2.One;

    public Vector3 Position
    {
        get => Parent is null
            ? LocalPosition
            : new Vector3(Vector2.Transform(WithoutDepth(LocalPosition), Parent.ToWorld), Parent.Position.Z + LocalPosition.Z);
        set
        {
            if (Parent is null) LocalPosition = value;
            else if (Matrix3x2.Invert(Parent.ToWorld, out Matrix3x2 fromWorld))
            {
                LocalPosition = new Vector3(Vector2.Transform(WithoutDepth(value), fromWorld), value.Z - Parent.Position.Z);
            }
            // Otherwise the parent is scaled to zero, and every local position gives the same world position.
        }
    }

    /// <summary><see cref="Position"/> without the depth.</summary>
    public Vector2 Position2D => WithoutDepth(Position);

    /// <summary>Transform from this object's space to world space.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            Matrix3x2 local = Matrix3x2.CreateScale(LocalScale);
            if (LocalAngle != 0) local *= Matrix3x2.CreateRotation(LocalAngle * (MathF.PI / 180)); // skipped for speed
            local.Translation = WithoutDepth(LocalPosition);
            return Parent is null ? local : local * Parent.ToWorld;
        }
    }

    /// <summary>
    /// The object's own switch. It is active in the scene only while all its parents are, too: see <see cref="IsActiveInScene"/>.
    /// </summary>
    public bool IsActive
    {
        get => _isActive;
        set
        {
            if (_isActive == value || IsDestroyed) return;
            _isActive = value;
            if (Parent is null or { IsActiveInScene: true }) UpdateActivation();
        }
    }

    public bool IsActiveInScene => _isActive && !IsDestroyed && (Parent is null || Parent.IsActiveInScene);

    public SceneObject AddChild(string name) => new(name, Scene, this);

    public T Add<T>(T component) where T : Component
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        _components.Add(component);
        component.AttachTo(this);
        return component;
    }

    /// <summary>The first component of this type, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in _components)
        {
            if (component is T match) return match;
        }
        return null;
    }

    /// <summary>Moves the object to the persistent scene, so that it survives scene changes.</summary>
    public void Persist()
    {
        if (Parent is not null)
        {
            throw new InvalidOperationException($"'{Name}' has the parent '{Parent.Name}'. Only an object without a parent can persist.");
        }
        RemoveFromParent();
        MoveTo(Stage.Persistent);
        AddToParent();
    }

    /// <summary>Destroys the object at the end of this frame.</summary>
    public void Destroy() => Stage.DestroyLater(this);

    /// <summary>Destroys the object at once, children first.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;

        while (_children.Count > 0) _children[^1].DestroyNow();
        IsDestroyed = true;
        // Removed before its components end, as their `OnDestroy` may destroy all remaining objects of the scene.
        RemoveFromParent();
        while (_components.Count > 0)
        {
            Component last = _components[^1];
            _components.RemoveAt(_components.Count - 1);
            last.Destroy();
        }
    }

    public override string ToString() => Name;

    internal void Remove(Component component) => _components.Remove(component);

    private static Vector2 WithoutDepth(Vector3 point) => new(point.X, point.Y);

    private void AddToParent()
    {
        if (Parent is null) Scene.AddRoot(this);
        else Parent._children.Add(this);
    }

    private void RemoveFromParent()
    {
        if (Parent is null) Scene.RemoveRoot(this);
        else Parent._children.Remove(this);
    }

    private void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (SceneObject child in _children) child.MoveTo(scene);
    }

    /// <summary>Enables or disables the components of this object and its children, after its activation has changed.</summary>
    // By index, since a component may add others while it is enabled.
    private void UpdateActivation()
    {
        for (int i = 0; i < _components.Count; i++) _components[i].UpdateLifecycle();
        for (int i = 0; i < _children.Count; i++) _children[i].UpdateActivation();
    }
}
